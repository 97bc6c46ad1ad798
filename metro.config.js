const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The settings are written into the compiled modules, so modules compiled with other settings must not be reused.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// An imported module loads when it is first used, so the start pays only for what it draws. What has to load at once is
// imported without names, such as `import './gestures'`. With live bindings, Expo would load all that is imported whole
// or by default at once.
process.env.EXPO_UNSTABLE_LIVE_BINDINGS = 'false';
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

if (process.argv.includes('web')) {
  config.transformer.assetPlugins = [
    ...(config.transformer.assetPlugins ?? []),
    require.resolve('./scripts/images/webDensity.cjs'),
  ];
}

// In a browser, Expo runs as text what loads later, and leaves out its address. Without one, no mistake leads to its file.
const { customSerializer } = config.serializer;
config.serializer.customSerializer = async (entry, preModules, graph, options) => {
  const bundle = await customSerializer(entry, preModules, graph, options);
  return options.modulesOnly && typeof bundle === 'string'
    ? `${bundle}\n//# sourceURL=${options.sourceUrl}`
    : bundle;
};

function standInFor(moduleName, platform) {
  // Another root component can stand in for the app: the empty app of the bench, the page of all components.
  if (moduleName === '@/app/App') return process.env.STRIMZO_ENTRY;
  if (moduleName === 'react-native-screens' && platform === 'web')
    return 'src/platform/browser/navigationScreens.tsx';
}
config.resolver.resolveRequest = (context, moduleName, platform) => {
  const standIn = standInFor(moduleName, platform);
  return standIn
    ? { type: 'sourceFile', filePath: path.resolve(__dirname, standIn) }
    : context.resolveRequest(context, moduleName, platform);
};

module.exports = config;
