import { useRef, useState } from 'react';
import { StyleSheet, type ImageSourcePropType } from 'react-native';
import { changeUserPhoto, removeUserPhoto } from '@/account/userDetails';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { BottomSheet } from '@/components/ui/popup/BottomSheet';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { photoPicker, type PhotoRequest } from '@/platform/photos/photoPicker';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type PhotoAction = 'Remove' | 'Gallery' | 'Camera';

const ICONS: Record<PhotoAction, ImageSourcePropType> = {
  Remove: IMAGES.remove_icon,
  Gallery: IMAGES.gallery_icon,
  Camera: IMAGES.camera_icon,
};

/** Lets the user choose or take a new profile picture. Returns whether they did. */
async function replacePhoto(source: PhotoRequest['from']): Promise<boolean> {
  const photo = await photoPicker.pick({
    from: source,
    size: layout.SCREEN_WIDTH,
    title: 'Edit Photo',
    color: color.background,
  });
  if (photo) changeUserPhoto(photo);
  return !!photo;
}

type PhotoSourceSheetProps = { isOpen: boolean; onClose: () => void };

export function PhotoSourceSheet({ isOpen, onClose }: PhotoSourceSheetProps) {
  const shouldOpenCamera = useRef(false);
  const handlers: Record<PhotoAction, () => void> = {
    Remove() {
      removeUserPhoto();
      onClose();
    },
    Gallery: () => void replacePhoto('library').then((isReplaced) => isReplaced && onClose()),
    Camera() {
      shouldOpenCamera.current = true;
      onClose();
    },
  };
  // Runs after the sheet has closed, because iOS can't open the camera over a closing sheet.
  const openCameraIfChosen = () => {
    if (shouldOpenCamera.current) void replacePhoto('camera');
    shouldOpenCamera.current = false;
  };
  return (
    <BottomSheet
      isOpen={isOpen}
      onClose={onClose}
      onHidden={openCameraIfChosen}
      height={layout.SCREEN_WIDTH}
      style={styles.sheet}
    >
      <AppText text={UI_TEXT.profilePhoto} heading="section" style={styles.heading} />
      <PhotoActions onChoose={(action) => handlers[action]()} />
    </BottomSheet>
  );
}

function PhotoActions({ onChoose }: { onChoose: (action: PhotoAction) => void }) {
  const hasPhoto = useContextStore((state) => !!state.userInfo.userImage);
  // Keep the initial actions, so that "Remove" doesn't disappear while the sheet closes.
  const [actions] = useState<PhotoAction[]>(
    hasPhoto ? ['Remove', 'Gallery', 'Camera'] : ['Gallery', 'Camera'],
  );
  const [tappedAction, setTappedAction] = useState<PhotoAction>();
  return actions.map((action) => (
    <Touchable
      key={action}
      onPress={() => {
        setTappedAction(action);
        onChoose(action);
      }}
      style={styles.row}
    >
      <Image source={ICONS[action]} contentFit="contain" style={styles.icon} />
      <AppText
        text={action}
        fontStyle={action === tappedAction ? 'semiBold' : 'regular'}
        style={[styles.label, action === tappedAction && styles.tappedLabel]}
      />
    </Touchable>
  ));
}

const styles = StyleSheet.create({
  sheet: { backgroundColor: color.background },
  heading: {
    paddingHorizontal: moderateScale(20),
    paddingBottom: moderateScale(16),
    color: color.white,
    fontSize: moderateScale(20),
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: moderateScale(8),
    height: moderateScale(59),
    paddingHorizontal: moderateScale(20),
    borderTopWidth: 1,
    borderColor: color.sheetLine,
  },
  icon: { width: moderateScale(20), height: moderateScale(20) },
  label: { color: color.captionText, fontSize: moderateScale(16) },
  tappedLabel: { color: color.activeText },
});
