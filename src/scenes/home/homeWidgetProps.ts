export type HomeWidgetProps = {
  /** The heading, which is also the widget's name in analytics events. */
  title: string;
  /** The server's name for the widget's content. */
  section: string;
  /** Whether to request content in the user's languages. */
  is_language_specific: boolean;
};
