import { getLayout } from './phoneScale';
import { thisPhone } from './thisPhone';

export const layout = getLayout(thisPhone);
