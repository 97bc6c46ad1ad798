import { StyleSheet } from 'react-native';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { MainButton } from '@/components/ui/button/MainButton';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';

type NoTitlesLeftProps = {
  /** Loads other titles. If absent, the button opens For You instead. */
  loadOtherTitles?: () => void;
};

/** Replaces a list when the user has disliked or hidden all of its titles. */
export function NoTitlesLeft({ loadOtherTitles }: NoTitlesLeftProps) {
  const navigation = useAppNavigation();
  const openForYou = () => navigation.navigate('MainStack', { screen: 'ForYou' });
  return (
    <EmptyMessage text="You have disliked or hidden all of these titles">
      <MainButton
        isSecondary
        text={loadOtherTitles ? 'Show Other Titles' : 'Go to For You'}
        onPress={loadOtherTitles ?? openForYou}
        style={styles.button}
      />
    </EmptyMessage>
  );
}

const styles = StyleSheet.create({ button: { width: moderateScale(220) } });
