import { Dimensions, PixelRatio } from 'react-native';
import type { TitleRecord } from '@/constants/records';
import { contextStore } from '@/context-store/contextStore';
import { getAppState } from '@/platform/appState';
import { config } from '@/platform/config';
import { deviceInfo } from '@/platform/deviceInfo';
import { getDeviceLanguageTag, getDeviceRegion } from '@/platform/locale';
import { composeMail } from '@/platform/mail';
import { platformName } from '@/platform/platformName';
import { getUserData } from '@/store/selectors';
import { store } from '@/store/store';
import { logIfBug } from '@/utils/caughtErrors';
import { showErrorMessage } from '@/utils/flashMessages';

const appStateAtImport = getAppState();

const HEADER = [
  '<Please type your feedback here>',
  '',
  '-'.repeat(77),
  '--Please do not edit anything below this line to help us serve you better--',
].join('\n');

const createSpaces = (count: number) => ' '.repeat(count);

/** Returns the name of a title's page in the format that support expects. Mails from all other pages say "Settings". */
const getPageLabel = (title?: TitleRecord) =>
  title
    ? `${title.content_type === 'movie' ? 'movidetails' : 'showdetails'}/${title.strimzo_id}/${title.name}`
    : 'Settings';

function getUserDetails(): string[] {
  const { userNumber } = contextStore.getState().userInfo;
  const { emailId, userId } = getUserData(store.getState());
  if (!userNumber) return [];
  return [`Phone Number: ${userNumber}`, `Email Id: ${emailId ?? ''}`, `User Id: ${userId ?? ''}`];
}

/** The labels are fixed, even if they are wrong: iOS has an "Android Version", and "Inches" are a pixel ratio. */
function getDeviceDetails(): string[] {
  const screen = Dimensions.get('screen');
  const window = Dimensions.get('window');
  const pixelHeight = PixelRatio.getPixelSizeForLayoutSize(screen.height);
  return [
    `Android Version: ${deviceInfo.osVersion()}`,
    `App Version: ${deviceInfo.appVersion()}`,
    'App Version Code: 31025',
    `Device Name: ${deviceInfo.deviceName()}`,
    `Manufacturer: ${deviceInfo.manufacturer()}`,
    `Device Type: ${deviceInfo.deviceType()}`,
    `Screen Density: ${PixelRatio.get()}`,
    `Screen Size: ${screen.width} x ${screen.height}`,
    `Native platform: ${platformName()}`,
    `Device Language: ${getDeviceLanguageTag()}`,
    `Device Width (in DP): ${window.width}`,
    `Device Height (in DP): ${window.height}`,
    `Screen Height (in Inches): ${pixelHeight / window.height}`,
    `App Standby Bucket: ${appStateAtImport}`,
    `App Region: ${getDeviceRegion()}`,
  ];
}

type FeedbackMail = {
  /** The title that has the problem. */
  title?: TitleRecord;
  isProblemReport: boolean;
};

/** Opens the mail app with a draft to our support team. */
export async function composeFeedbackMail({ title, isProblemReport }: FeedbackMail): Promise<void> {
  const userDetails = getUserDetails();
  const details = [
    ...userDetails,
    `Device Id: ${deviceInfo.uniqueId()}`,
    `Page Name: ${getPageLabel(title)}`,
    ...getDeviceDetails(),
  ];
  const header = HEADER + (userDetails.length ? createSpaces(4) : `${createSpaces(3)}\n${createSpaces(10)}`);
  const body = [header, ...details.flatMap((detail) => [createSpaces(6), detail])].join('\n');
  const purpose = isProblemReport ? 'report problem' : 'share feedback';
  const subject = `Strimzo app - ${purpose} - ${platformName()} - ${deviceInfo.model()}`;
  const [to, encodedSubject, encodedBody] = [config.SUPPORT_EMAIL, subject, body].map(encodeURIComponent);
  await composeMail(`mailto:${to}?subject=${encodedSubject}&body=${encodedBody}`).catch((error) => {
    logIfBug(error);
    showErrorMessage(`No email app found. Please write to ${config.SUPPORT_EMAIL}.`);
  });
}
