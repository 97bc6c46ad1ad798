import { useEffect, useState } from 'react';
import { PixelRatio, StyleSheet, View } from 'react-native';
import { changeUserPhoto } from '@/account/userDetails';
import { EmptyMessage } from '@/components/page/EmptyMessage';
import { PageContainer } from '@/components/page/PageContainer';
import { MainButton } from '@/components/ui/button/MainButton';
import { cropPhoto, getPhotoSize } from '@/platform/photos/cropPhoto';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { useAppNavigation, usePageParams } from '@/utils/appNavigation';
import { SOMETHING_WENT_WRONG, showErrorMessage } from '@/utils/flashMessages';
import { useRunUnlessBusy } from '@/utils/useRunUnlessBusy';
import { getLargestSquare, type CropArea, type PhotoSize } from '@/utils/cropArea';
import { SquareCropper } from './SquareCropper';

/** The width and height of the saved photo, in pixels. No page shows it wider than half the screen. */
const CROPPED_PHOTO_SIZE = PixelRatio.getPixelSizeForLayoutSize(layout.SCREEN_WIDTH / 2);

/** Lets the user crop a photo to a square, and saves it as their profile photo. */
export function ChangePhotoScreen() {
  const navigation = useAppNavigation();
  const { photoUri = '' } = usePageParams<'ChangePhoto'>();
  /** Undefined while the photo loads, and null if it can't be read. */
  const [photoSize, setPhotoSize] = useState<PhotoSize | null>();
  const [cropArea, setCropArea] = useState<CropArea>();
  const [isCropping, setIsCropping] = useState(false);
  const runUnlessBusy = useRunUnlessBusy();
  useEffect(() => {
    void getPhotoSize(photoUri).then(setPhotoSize);
  }, [photoUri]);

  const savePhoto = async () => {
    setIsCropping(true);
    const croppedPhoto =
      photoSize && (await cropPhoto(photoUri, cropArea ?? getLargestSquare(photoSize), CROPPED_PHOTO_SIZE));
    setIsCropping(false);
    if (croppedPhoto) changeUserPhoto(croppedPhoto);
    navigation.whenVisible(croppedPhoto ? navigation.goBack : () => showErrorMessage(SOMETHING_WENT_WRONG));
  };

  return (
    <PageContainer title="Change Photo" removeScrollView>
      <View style={styles.content}>
        {photoSize && (
          <SquareCropper
            uri={photoUri}
            photoSize={photoSize}
            area={cropArea ?? getLargestSquare(photoSize)}
            onChange={setCropArea}
          />
        )}
        {photoSize === null && <EmptyMessage text="This photo cannot be opened" />}
      </View>
      <MainButton
        text="Done"
        isEnabled={!!photoSize && !isCropping}
        onPress={() => void runUnlessBusy(savePhoto)}
        style={styles.button}
      />
    </PageContainer>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, justifyContent: 'center' },
  button: {
    alignSelf: 'center',
    width: moderateScale(166),
    height: moderateScale(45),
    marginBottom: moderateScale(20),
  },
});
