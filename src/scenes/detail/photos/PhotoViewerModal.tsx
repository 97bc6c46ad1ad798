import { useState } from 'react';
import type { PhotoRecord } from '@/constants/records';
import { Modal } from '@/platform/Modal';
import { color } from '@/theme/colors';
import { useCloseOnLink } from '@/utils/linkArrival';
import { rotateList } from '@/utils/values';
import { PhotoStoryViewer } from './PhotoStoryViewer';

type PhotoViewerModalProps = {
  photos: PhotoRecord[];
  /** The index of the tapped photo, or `null` while the viewer is closed. */
  startAt: number | null;
  source?: string;
  onClose: () => void;
};

/** The photo viewer over the page. It starts with the tapped photo, without reordering the page's own list. */
export function PhotoViewerModal({ photos, startAt, source, onClose }: PhotoViewerModalProps) {
  // Keeps showing the same photos while the viewer fades out.
  const [lastStart, setLastStart] = useState(0);
  if (startAt !== null && startAt !== lastStart) setLastStart(startAt);
  useCloseOnLink(startAt === null ? undefined : onClose);
  if (photos.length === 0) return null;
  return (
    <Modal
      statusBarTranslucent
      visible={startAt !== null}
      animationType="fade"
      onRequestClose={onClose}
      backdropColor={color.background}
    >
      <PhotoStoryViewer
        photosData={rotateList(photos, startAt ?? lastStart)}
        source={source}
        closeModal={onClose}
      />
    </Modal>
  );
}
