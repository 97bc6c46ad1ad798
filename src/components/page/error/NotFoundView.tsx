import { StyleSheet } from 'react-native';
import { MainButton } from '@/components/ui/button/MainButton';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { OopsMessage } from './OopsMessage';

type NotFoundViewProps = { subject: 'title' | 'person’s page' | 'article' | 'match' | 'tournament' };

/** Replaces content that the server no longer has. A retry wouldn't help, so there is no button for it. */
export function NotFoundView({ subject }: NotFoundViewProps) {
  const { navigate } = useAppNavigation();
  return (
    <OopsMessage heading="Not found" text={`This ${subject} is no longer available.`}>
      <MainButton
        isSecondary
        text={UI_TEXT.backToHome}
        onPress={() => navigate('HomeScreen')}
        style={styles.button}
      />
    </OopsMessage>
  );
}

const styles = StyleSheet.create({ button: { width: moderateScale(200), maxWidth: '90%' } });
