import { useState } from 'react';
import type { PhotoRecord } from '@/constants/records';
import { Modal } from '@/platform/Modal';
import { color } from '@/theme/colors';
import { useCloseOnIncomingLink } from '@/utils/incomingLink';
import { rotateList } from '@/utils/values';
import { PhotoStoryViewer } from './PhotoStoryViewer';

type PhotoViewerModalProps = {
  photos: PhotoRecord[];
  /** The index of the tapped photo, or `null` while the viewer is closed. */
  startIndex: number | null;
  source?: string;
  onClose: () => void;
};

export function PhotoViewerModal({ photos, startIndex, source, onClose }: PhotoViewerModalProps) {
  // Keeps showing the same photos while the viewer fades out.
  const [lastStartIndex, setLastStartIndex] = useState(0);
  if (startIndex !== null && startIndex !== lastStartIndex) setLastStartIndex(startIndex);
  useCloseOnIncomingLink(startIndex === null ? undefined : onClose);
  if (photos.length === 0) return null;
  return (
    <Modal
      statusBarTranslucent
      visible={startIndex !== null}
      animationType="fade"
      onRequestClose={onClose}
      backdropColor={color.background}
    >
      <PhotoStoryViewer
        photosData={rotateList(photos, startIndex ?? lastStartIndex)}
        source={source}
        closeModal={onClose}
      />
    </Modal>
  );
}
