const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Settings are inlined into compiled modules, so modules compiled with other settings must not be reused.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// Imported modules load on first use, so that startup only pays for what it renders. Modules that must load at once are
// imported without names, such as `import './gestures'`. With live bindings, Expo would eagerly load all default and
// namespace imports.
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

// In the browser, Expo evaluates lazy bundles as text without a source URL, so errors couldn't be traced to their file.
const { customSerializer } = config.serializer;
config.serializer.customSerializer = async (entry, preModules, graph, options) => {
  const bundle = await customSerializer(entry, preModules, graph, options);
  return options.modulesOnly && typeof bundle === 'string'
    ? `${bundle}\n//# sourceURL=${options.sourceUrl}`
    : bundle;
};

function standInFor(moduleName, platform) {
  // Another root component can replace the app: the benchmark's empty app, or the page of all components.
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
