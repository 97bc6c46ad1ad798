const { withGradleProperties } = require('expo/config-plugins');

/** Writes lines of Android's `gradle.properties`, in place of those that it has for the same keys. */
module.exports = function withGradleSettings(config, settings) {
  return withGradleProperties(config, (project) => {
    project.modResults = [
      ...project.modResults.filter(({ key }) => !(key in settings)),
      ...Object.entries(settings).map(([key, value]) => ({ type: 'property', key, value: String(value) })),
    ];
    return project;
  });
};
