import { useState } from 'react';

export function useOverlayToggles() {
  const [isShowingEllipsis, setIsShowingEllipsis] = useState(false);
  const [isShowingAddToWatchList, setIsShowingAddToWatchList] = useState(false);
  const [isShowingDropdown, setIsShowingDropdown] = useState(false);
  return {
    isShowingEllipsis,
    isShowingAddToWatchList,
    isShowingDropdown,
    toggleEllipsisDisplay: () => setIsShowingEllipsis(!isShowingEllipsis),
    toggleAddToWatchListDisplay: () => setIsShowingAddToWatchList(!isShowingAddToWatchList),
    toggleDropdownDisplay: () => setIsShowingDropdown(!isShowingDropdown),
  };
}
