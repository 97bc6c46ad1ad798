const { AndroidConfig, withInfoPlist, withMainApplication, withStringsXml } = require('expo/config-plugins');

const START = 'com.moengage.react.MoEInitializer.initializeDefaultInstance(this)';

/** MoEngage has no config plugin. It reads its workspace from the native project, and must start with the app. */
module.exports = function withMoEngage(config, { workspaceId, dataCenter }) {
  config = withStringsXml(config, (project) => {
    const { setStringItem } = AndroidConfig.Strings;
    const value = { $: { name: 'com_moengage_core_workspace_id', translatable: 'false' }, _: workspaceId };
    project.modResults = setStringItem([value], project.modResults);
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
    if (!contents.includes(START))
      project.modResults.contents = contents.replace(/( *)super\.onCreate\(\)\n/, `$&$1${START}\n`);
    return project;
  });
  return withInfoPlist(config, (project) => {
    project.modResults.MoEngage = {
      WorkspaceId: workspaceId,
      DataCenter: dataCenter,
      IsSdkAutoInitialisationEnabled: true,
      // Xcode fills in "DEBUG" for development builds, and the SDK keeps their events apart from real ones.
      IsTestEnvironment: '$(SWIFT_ACTIVE_COMPILATION_CONDITIONS)',
    };
    return project;
  });
};
