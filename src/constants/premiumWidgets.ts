import { pagedNonEmpty } from './records';
import { kind, listOf, number, record, text, type Shape, type ValueOf } from './shapes';

const textList = listOf(text);
/** A filter as text. Servers may send an array, which becomes "Hindi,Tamil". */
const filterValue: Shape<string> = (value) => (Array.isArray(value) ? textList(value)?.join() : text(value));

/** The filters for the titles in a widget's row. The app only sends them back to the server. */
const rowFilterFields = {
  lang_pref: filterValue,
  language: filterValue,
  language_id: filterValue,
  genre: filterValue,
  genre_id: filterValue,
  provider: filterValue,
  provider_id: filterValue,
};
export type RowFilters = { [Name in keyof typeof rowFilterFields]?: string };

export const getRowFilters = (widget: RowFilters = {}): RowFilters =>
  Object.fromEntries(Object.keys(rowFilterFields).map((name) => [name, widget[name as keyof RowFilters]]));

const textOrFlag: Shape<string | boolean> = (value) => (typeof value === 'boolean' ? value : text(value));

const widgetFields = {
  ...rowFilterFields,
  /** Sent back to the server unchanged. To display it, use `parseFromServer(label, title)`. */
  title: text,
  /** The server's name for the widget's list. */
  section: text,
  template_name: text,
  /** Sent back to the server unchanged. */
  pin_it: textOrFlag,
};

const premiumWidgetRecord = record(
  {
    ...widgetFields,
    id: text,
    _id: text,
    /** Where the list comes from, if not from the ranking endpoint. */
    end_point: text,
    order: number,
  },
  'section',
);
export type PremiumWidgetEntry = ValueOf<typeof premiumWidgetRecord>;

const partnerWidgetRecord = record({ ...widgetFields, content_type: kind }, 'section');
export type PartnerWidgetEntry = ValueOf<typeof partnerWidgetRecord>;

export const premiumWidgetsResponse = pagedNonEmpty({
  result: listOf(record({ active: listOf(premiumWidgetRecord) }, 'active')),
});
export const partnerWidgetsResponse = pagedNonEmpty({
  result: listOf(record({ active: listOf(partnerWidgetRecord) }, 'active')),
});
