import { useState } from 'react';

/** The pop-ups that a card or page can show over itself, each open or not. */
export function useOverlayToggles() {
  const [isShowingEllipsis, showEllipsis] = useState(false);
  const [isShowingAddToWatchList, showAddToWatchList] = useState(false);
  const [isShowingDropdown, showDropdown] = useState(false);
  return {
    isShowingEllipsis,
    isShowingAddToWatchList,
    isShowingDropdown,
    toggleEllipsisDisplay: () => showEllipsis(!isShowingEllipsis),
    toggleAddToWatchListDisplay: () => showAddToWatchList(!isShowingAddToWatchList),
    toggleDropdownDisplay: () => showDropdown(!isShowingDropdown),
  };
}
