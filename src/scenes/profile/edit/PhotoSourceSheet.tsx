import { useRef, useState } from 'react';
import { StyleSheet, type ImageSourcePropType } from 'react-native';
import { changeUserPhoto } from '@/account/userDetails';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { BottomSheet } from '@/components/ui/popup/BottomSheet';
import { useContextStore } from '@/context-store/StoreProvider';
import { Image } from '@/platform/Image';
import { imagePicker, type PhotoRequest } from '@/platform/photos/imagePicker';
import { color } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { UI_TEXT } from '@/theme/uiText';

type Entry = 'Remove' | 'Gallery' | 'Camera';

const ICONS: Record<Entry, ImageSourcePropType> = {
  Remove: IMAGES.remove_icon,
  Gallery: IMAGES.gallery_icon,
  Camera: IMAGES.camera_icon,
};

/** Keeps the current photo if the user cancels or denies access to the camera. */
async function takePhoto(from: PhotoRequest['from']): Promise<boolean> {
  const photo = await imagePicker.pick({
    from,
    size: layout.SCREEN_WIDTH,
    title: 'Edit Photo',
    color: color.background,
  });
  if (photo) changeUserPhoto(photo);
  return !!photo;
}

type PhotoSourceSheetProps = { isOpen: boolean; onClose: () => void };

/** Lets the user replace or remove their profile photo. */
export function PhotoSourceSheet({ isOpen, onClose }: PhotoSourceSheetProps) {
  const wantsCamera = useRef(false);
  const choose: Record<Entry, () => void> = {
    Remove() {
      changeUserPhoto('');
      onClose();
    },
    Gallery: () => void takePhoto('library').then((isTaken) => isTaken && onClose()),
    Camera() {
      wantsCamera.current = true;
      onClose();
    },
  };
  // Called after the sheet has closed, because iOS can't open the camera over a closing sheet.
  const openCamera = () => {
    if (wantsCamera.current) void takePhoto('camera');
    wantsCamera.current = false;
  };
  return (
    <BottomSheet
      isOpen={isOpen}
      onClose={onClose}
      onClosed={openCamera}
      height={layout.SCREEN_WIDTH}
      style={styles.sheet}
    >
      <AppText text={UI_TEXT.profilePhoto} heading="section" style={styles.title} />
      <Entries onChoose={(entry) => choose[entry]()} />
    </BottomSheet>
  );
}

function Entries({ onChoose }: { onChoose: (entry: Entry) => void }) {
  const hadPhoto = useContextStore((state) => !!state.userInfo.userImage);
  const [entries] = useState<Entry[]>(hadPhoto ? ['Remove', 'Gallery', 'Camera'] : ['Gallery', 'Camera']);
  const [tapped, setTapped] = useState<Entry>();
  return entries.map((entry) => (
    <Touchable
      key={entry}
      onPress={() => {
        setTapped(entry);
        onChoose(entry);
      }}
      style={styles.row}
    >
      <Image source={ICONS[entry]} contentFit="contain" style={styles.icon} />
      <AppText
        text={entry}
        fontStyle={entry === tapped ? 'semiBold' : 'regular'}
        style={[styles.label, entry === tapped && styles.tapped]}
      />
    </Touchable>
  ));
}

const styles = StyleSheet.create({
  sheet: { backgroundColor: color.background },
  title: {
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
  tapped: { color: color.activeText },
});
