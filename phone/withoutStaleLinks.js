const { withMainActivity } = require('expo/config-plugins');

const ON_CREATE_END = '    super.onCreate(null)\n  }\n';

// Replaces the end of `onCreate`, to remove an old link before anything reads it.
const LINK_HANDLING = `\
    // Users who return from the recent apps have not tapped the link again.
    val isFromRecentApps = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromRecentApps) setIntent(Intent(intent).setData(null))
${ON_CREATE_END}
  // A new link for an existing window may arrive before JavaScript listens. Store it for getInitialURL.
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`;

/** Makes the Android app open a link when the user taps it, and not again when Android reopens the window. */
module.exports = function withoutStaleLinks(config) {
  return withMainActivity(config, (project) => {
    const { contents } = project.modResults;
    if (contents.includes(LINK_HANDLING)) return project;
    if (!contents.includes(ON_CREATE_END))
      throw new Error("MainActivity has changed: the link handling can't be inserted");
    project.modResults.contents = contents
      .replace('import android.os.Bundle\n', 'import android.content.Intent\n$&')
      .replace(ON_CREATE_END, () => LINK_HANDLING);
    return project;
  });
};
