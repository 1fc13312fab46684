/** Browsers animate by themselves: they don't need the animations' code as text, as phones do. */
module.exports = (api) => {
  const inBrowser = api.caller((caller) => caller?.platform === 'web');
  const animations = ['react-native-worklets/plugin', { omitNativeOnlyData: true }];
  return {
    presets: [['babel-preset-expo', { worklets: !inBrowser }]],
    plugins: inBrowser ? [animations] : [],
  };
};
