import { useState } from 'react';

/** The pop-ups of a card or page: whether each is open, and how to toggle it. */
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
