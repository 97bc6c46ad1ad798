import type { ViewProps } from 'react-native';
import { announce } from './screenReader';

export const CARD_CELL: ViewProps = {};

/** Screen readers of phones go on to the next card by themselves. */
export const beforeCardLeaves = (): ((news: string) => void) => announce;
