import { layoutFor } from './phoneScale';
import { thisPhone } from './thisPhone';

export const layout = layoutFor(thisPhone);
