/** What every widget of Home is given. */
export type HomeWidgetProps = {
  /** The heading, which is also the widget's name in events. */
  title: string;
  /** The server's name for the widget's content. */
  section: string;
  seeAll: boolean;
  /** How often the list of widgets has been loaded. Each time calls for new content. */
  loadCount: number;
  /** The content follows the person's languages. */
  is_language_specific: boolean;
  routeName: string;
};
