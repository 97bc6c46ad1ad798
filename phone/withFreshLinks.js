const { withMainActivity } = require('expo/config-plugins');

const START = '    super.onCreate(null)\n  }\n';

// Inserted where the window is created, to remove the link before anything reads it.
const FRESH_START = `\
    // Somebody who comes back from the recent apps has not tapped the link again that first opened this window.
    val isFromRecentApps = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromRecentApps) setIntent(Intent(intent).setData(null))
${START}
  // A link that opens a window anew comes this way, and too early for the script to hear it.
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`;

/** Makes sure that the first link of an Android window is one that the user has just tapped. */
module.exports = function withFreshLinks(config) {
  return withMainActivity(config, (project) => {
    const { contents } = project.modResults;
    if (contents.includes(FRESH_START)) return project;
    if (!contents.includes(START)) throw new Error('MainActivity has no place any more for the fresh links');
    project.modResults.contents = contents
      .replace('import android.os.Bundle\n', 'import android.content.Intent\n$&')
      .replace(START, () => FRESH_START);
    return project;
  });
};
