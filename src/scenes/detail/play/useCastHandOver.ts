import { useEffect, useState } from 'react';
import { useCastState } from '@/components/player/useCasting';

const SETTLED_AFTER = 3000;

/** The state in which a TV takes over from the phone. */
export function useCastHandOver(isFullScreen: boolean) {
  const [activeTv, checkActivateTV] = useState(false);
  const [showPopup, setShowPopup] = useState(false);
  const { connected } = useCastState();

  const isTakingOver = activeTv && isFullScreen && !showPopup && !!connected?.deviceId;
  useEffect(() => {
    if (!isTakingOver) return;
    const timer = setTimeout(() => checkActivateTV(false), SETTLED_AFTER);
    return () => clearTimeout(timer);
  }, [isTakingOver]);

  return { activeTv, checkActivateTV, showPopup, setShowPopup };
}
