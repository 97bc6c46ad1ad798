import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import type { TitleRecord } from '@/constants/records';
import { getAllGenresNames, getPosterURL, formatContentType } from '@/utils/title/titleFacts';
import { ProviderText } from '@/components/service/ProviderText';
import { providerTextStyles } from '@/components/service/providerTextStyles';
import { AppText } from '@/components/ui/text/AppText';
import { profileListStyles as styles } from './profileListStyles';
import { ProfileTitleTile } from './ProfileTitleTile';

type ProfileTitleRowProps = {
  title: TitleRecord;
  onPress: () => void;
  /** Buttons for the title. */
  children: ReactNode;
};

export function ProfileTitleRow({ title, onPress, children }: ProfileTitleRowProps) {
  return (
    <Touchable isExtraTouchArea onPress={onPress} style={styles.row}>
      <ProfileTitleTile source={getPosterURL(title)} />
      <View style={styles.details}>
        <Touchable onPress={onPress}>
          <AppText text={title.name} fontStyle="bold" numberOfLines={2} style={styles.name} />
          <ProviderText
            label={`${formatContentType(title)} `}
            providers={getAllGenresNames(title).filter((name) => name !== undefined)}
            container={styles.typeAndGenres}
            providerTextStyle={providerTextStyles.label}
          />
        </Touchable>
        {children}
      </View>
    </Touchable>
  );
}
