const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Settings are inlined into compiled modules, so modules compiled with other settings must not be reused.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// Modules load when they're first used, so that startup only loads what it renders. If a module must load immediately,
// use a side-effect import, such as `import '@/platform/gestures'`. With live bindings, Expo would load all default and
// namespace imports immediately.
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

// In the browser, Expo evaluates lazy bundles without a source URL, so stack traces wouldn't name their file.
const { customSerializer } = config.serializer;
config.serializer.customSerializer = async (entry, preModules, graph, options) => {
  const bundle = await customSerializer(entry, preModules, graph, options);
  return options.modulesOnly && typeof bundle === 'string'
    ? `${bundle}\n//# sourceURL=${options.sourceUrl}`
    : bundle;
};

function findReplacement(moduleName, platform) {
  // Benchmarks and tests can replace the app with another root component, such as an empty app.
  if (moduleName === '@/app/App') return process.env.STRIMZO_ENTRY;
  if (moduleName === 'react-native-screens' && platform === 'web')
    return 'src/platform/browser/navigationScreens.tsx';
}
config.resolver.resolveRequest = (context, moduleName, platform) => {
  const replacement = findReplacement(moduleName, platform);
  return replacement
    ? { type: 'sourceFile', filePath: path.resolve(__dirname, replacement) }
    : context.resolveRequest(context, moduleName, platform);
};

module.exports = config;
