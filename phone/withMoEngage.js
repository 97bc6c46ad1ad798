const { AndroidConfig, withInfoPlist, withMainApplication, withStringsXml } = require('expo/config-plugins');

const INITIALIZATION = 'com.moengage.react.MoEInitializer.initializeDefaultInstance(this)';

/** Sets up the MoEngage SDK, which has no config plugin and reads its settings from the native project. */
module.exports = function withMoEngage(config, { workspaceId, dataCenter }) {
  config = withStringsXml(config, (project) => {
    const { setStringItem } = AndroidConfig.Strings;
    const workspaceItem = {
      $: { name: 'com_moengage_core_workspace_id', translatable: 'false' },
      _: workspaceId,
    };
    project.modResults = setStringItem([workspaceItem], project.modResults);
    project.modResults.resources.bool = [
      { $: { name: 'com_moengage_core_file_based_initialisation_enabled' }, _: 'true' },
    ];
    project.modResults.resources.integer = [
      { $: { name: 'com_moengage_core_data_center' }, _: String(dataCenter) },
    ];
    project.modResults.resources.drawable = [
      { $: { name: 'com_moengage_push_notification_small_icon' }, _: '@drawable/notification_icon' },
    ];
    return project;
  });
  config = withMainApplication(config, (project) => {
    const { contents } = project.modResults;
    if (!contents.includes(INITIALIZATION))
      project.modResults.contents = contents.replace(/( *)super\.onCreate\(\)\n/, `$&$1${INITIALIZATION}\n`);
    return project;
  });
  return withInfoPlist(config, (project) => {
    project.modResults.MoEngage = {
      WorkspaceId: workspaceId,
      DataCenter: dataCenter,
      IsSdkAutoInitialisationEnabled: true,
      // Xcode replaces this with "DEBUG" in development builds. The SDK then separates their events from real ones.
      IsTestEnvironment: '$(SWIFT_ACTIVE_COMPILATION_CONDITIONS)',
    };
    return project;
  });
};
