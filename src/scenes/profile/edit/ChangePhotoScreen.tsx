import { useEffect, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { changeUserPhoto } from '@/account/userDetails';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { PageContainer } from '@/components/page/PageContainer';
import { MainButton } from '@/components/ui/button/MainButton';
import { cropImage, getImageSize } from '@/platform/photos/cropImage';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { useOneAtATime } from '@/utils/useOneAtATime';
import { getLargestSquare, type CropArea, type PictureSize } from '@/utils/cropArea';
import { SquareCropper } from './SquareCropper';

const PHOTO_SIZE = PixelRatio.getPixelSizeForLayoutSize(layout.SCREEN_WIDTH / 2);

/** Crops a picture to a profile photo. */
export function ChangePhotoScreen() {
  const navigation = useAppNavigation();
  const { photoUri = '' } = usePageParams<'ChangePhoto'>();
  /** Undefined while loading, and null if the picture can't be read. */
  const [picture, setPicture] = useState<PictureSize | null>();
  const [area, setArea] = useState<CropArea>();
  const [isCutting, setIsCutting] = useState(false);
  const oneAtATime = useOneAtATime();
  useEffect(() => {
    void getImageSize(photoUri).then(setPicture);
  }, [photoUri]);

  const finish = async () => {
    setIsCutting(true);
    const photo = picture && (await cropImage(photoUri, area ?? getLargestSquare(picture), PHOTO_SIZE));
    setIsCutting(false);
    if (photo) changeUserPhoto(photo);
    navigation.whenInFront(photo ? navigation.goBack : () => showErrorMessage(SOMETHING_WENT_WRONG));
  };

  return (
    <PageContainer title="Change Photo" removeScrollView>
      <View style={styles.middle}>
        {picture && (
          <SquareCropper
            uri={photoUri}
            picture={picture}
            area={area ?? getLargestSquare(picture)}
            onChange={setArea}
          />
        )}
        {picture === null && <EmptyMessage text="This picture cannot be opened" />}
      </View>
      <MainButton
        text="Done"
        isEnabled={!!picture && !isCutting}
        onPress={() => void oneAtATime(finish)}
        style={styles.done}
      />
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  middle: { flex: 1, justifyContent: 'center' },
  done: {
    alignSelf: 'center',
    width: moderateScale(166),
    height: moderateScale(45),
    marginBottom: moderateScale(20),
  },
});
