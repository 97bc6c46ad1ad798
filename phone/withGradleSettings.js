const { withGradleProperties } = require('expo/config-plugins');

/** Sets properties in Android's `gradle.properties`, replacing existing ones. */
module.exports = function withGradleSettings(config, settings) {
  return withGradleProperties(config, (project) => {
    project.modResults = [
      ...project.modResults.filter(({ key }) => !(key in settings)),
      ...Object.entries(settings).map(([key, value]) => ({ type: 'property', key, value: String(value) })),
    ];
    return project;
  });
};
