export const showPhoneFrameIfWide = (): boolean => false;
