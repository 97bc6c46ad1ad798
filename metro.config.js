const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Another root component can stand in for the app: the empty app of the bench, the page of all components.
const entry = process.env.STRIMZO_ENTRY;
if (entry) {
  config.resolver.resolveRequest = (context, moduleName, platform) =>
    moduleName === '@/app/App'
      ? { type: 'sourceFile', filePath: path.resolve(__dirname, entry) }
      : context.resolveRequest(context, moduleName, platform);
}

module.exports = config;
