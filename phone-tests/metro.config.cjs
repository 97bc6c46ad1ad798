const config = require('../metro.config');

// Gestures work with or without these two, and the app draws nothing with them. Their native half is a machine of its own.
const LEFT_OUT = /^react-native-(reanimated|worklets)(\/|$)/;

const resolve = config.resolver.resolveRequest;
config.resolver.resolveRequest = (context, moduleName, platform) =>
  LEFT_OUT.test(moduleName)
    ? { type: 'empty' }
    : (resolve ?? context.resolveRequest)(context, moduleName, platform);

module.exports = config;
