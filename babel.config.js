module.exports = function (api) {
  const inBrowser = api.caller((caller) => caller?.platform === 'web');
  return {
    presets: [['babel-preset-expo', { web: { worklets: false, reanimated: false } }]],
    // Phones get the source of every animation as text, for their second thread. A browser has no use for it.
    plugins: inBrowser ? [['react-native-worklets/plugin', { omitNativeOnlyData: true }]] : [],
  };
};
