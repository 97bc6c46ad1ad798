import { PureComponent } from 'react';
import {
  Animated,
  StyleSheet,
  View,
  type LayoutChangeEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { LinearGradient, type LinearGradientProps } from 'expo-linear-gradient';
import { layout } from '@/theme/layout';

type SkeletonBlockProps = {
  wrapperStyle?: StyleProp<ViewStyle>;
  gradientStyle?: StyleProp<ViewStyle>;
  colors?: LinearGradientProps['colors'];
};

// One value moves every block on the screen, so all of them sweep in step.
const progress = new Animated.Value(0);
const shimmer = Animated.loop(
  Animated.timing(progress, { toValue: 1, delay: 200, duration: 2550, useNativeDriver: false }),
);
let blocksOnScreen = 0;
let isSweeping = false;

const BAND = ['#24173E', '#2D1D4A', '#24173E'] as const;

/** A grey-violet block with a light band that sweeps across it. */
export class SkeletonBlock extends PureComponent<SkeletonBlockProps, { viewWidth: number }> {
  state = { viewWidth: -1 };
  animation = shimmer;

  componentDidMount() {
    blocksOnScreen += 1;
  }

  componentWillUnmount() {
    blocksOnScreen -= 1;
    if (blocksOnScreen > 0) return;
    // A loop that nobody sees would keep the phone awake.
    this.animation.stop();
    isSweeping = false;
  }

  startAnimation = () => {
    // Starting anew would throw every band back to its left edge.
    if (isSweeping) return;
    isSweeping = true;
    progress.setValue(0);
    this.animation.start();
  };

  render() {
    const { wrapperStyle, gradientStyle, colors = BAND } = this.props;
    const { width = layout.SCREEN_WIDTH, height = 80 } = StyleSheet.flatten(wrapperStyle) ?? {};
    return (
      <View style={{ width, height }}>
        <View style={[styles.face, wrapperStyle]} onLayout={this._onLayoutChange}>
          <Animated.View
            style={[styles.band, { transform: [{ translateX: this._getLeftValue() }] }, gradientStyle]}
          >
            <LinearGradient colors={colors} start={BAND_START} end={BAND_END} style={styles.gradient} />
          </Animated.View>
        </View>
      </View>
    );
  }

  _onLayoutChange = (event: LayoutChangeEvent) => {
    this.setState({ viewWidth: event.nativeEvent.layout.width });
    this.startAnimation();
  };

  _getLeftValue = () =>
    progress.interpolate({
      inputRange: [0, 1],
      outputRange: [-this.state.viewWidth, this.state.viewWidth],
    });
}

// Upright: a slanted band would show the straight edge of its box on tall posters.
const BAND_START = { x: 0.3, y: 0.2 };
const BAND_END = { x: 0.8, y: 0.2 };

const styles = StyleSheet.create({
  face: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    bottom: 0,
    overflow: 'hidden',
    backgroundColor: '#24173E',
  },
  band: { flex: 1 },
  gradient: { flex: 1 },
});
