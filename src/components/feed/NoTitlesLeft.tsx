import { StyleSheet } from 'react-native';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { MainButton } from '@/components/ui/button/MainButton';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation } from '@/utils/appNavigation';

type NoTitlesLeftProps = {
  /** Brings other titles. Without it, there are always some on For You. */
  showOthers?: () => void;
};

/** Stands in place of a list whose titles somebody has disliked or hidden, one after the other. */
export function NoTitlesLeft({ showOthers }: NoTitlesLeftProps) {
  const navigation = useAppNavigation();
  const openForYou = () => navigation.navigate('MainStack', { screen: 'ForYou' });
  return (
    <EmptyMessage text="You have disliked or hidden all of these titles">
      <MainButton
        isQuiet
        text={showOthers ? 'Show Other Titles' : 'Go to For You'}
        onPress={showOthers ?? openForYou}
        style={styles.button}
      />
    </EmptyMessage>
  );
}

const styles = StyleSheet.create({ button: { width: moderateScale(220) } });
