/** What the server picks the rows of a widget by. The app only hands it back. */
export type RowFilters = {
  lang_pref?: string;
  language?: string;
  language_id?: string;
  genre?: string;
  genre_id?: string;
  provider?: string;
  provider_id?: string;
};

/** One widget of the Premium tab. */
export type PremiumWidgetEntry = RowFilters & {
  id?: string;
  _id?: string;
  title?: string;
  /** The server's name for the widget's rows. */
  section?: string;
  template_name?: string;
  /** Where the rows come from; without it, from the ranking. */
  end_point?: string;
  pin_it?: string | boolean;
  order?: number;
};

/** One widget on the page of a partner service. */
export type PartnerWidgetEntry = RowFilters & {
  title?: string;
  section?: string;
  template_name?: string;
  content_type?: string;
  pin_it?: string | boolean;
};
