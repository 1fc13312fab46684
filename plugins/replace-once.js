/** For what a template or a package writes: its text may change with an update. */
exports.replaceOnce = (text, wanted, replacement) => {
  // A project that was written before, and is only brought up to date.
  if (text.includes(replacement)) return text;
  if (!text.includes(wanted)) throw new Error(`The native sources no longer hold: ${wanted}`);
  return text.replace(wanted, replacement);
};
