/** Phones need the animations' code as text, for a second JavaScript runtime. Browsers don't. */
module.exports = (api) => {
  const inBrowser = api.caller((caller) => caller?.platform === 'web');
  const animations = ['react-native-worklets/plugin', { omitNativeOnlyData: true }];
  return {
    presets: [['babel-preset-expo', { worklets: !inBrowser }]],
    plugins: inBrowser ? [animations] : [],
  };
};
