/** Babel writes `import()` as a `require` only if a plugin of this name has asked for it. */
module.exports = () => ({
  pre: (file) => file.set('@babel/plugin-proposal-dynamic-import', '7'),
});
