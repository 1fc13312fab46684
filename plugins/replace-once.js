/** Replaces text that a template or a package wrote. Throws if an update has changed that text. */
exports.replaceOnce = (text, wanted, replacement) => {
  // The project was written before, and has the replacement already.
  if (text.includes(replacement)) return text;
  if (!text.includes(wanted)) throw new Error(`The native sources no longer hold: ${wanted}`);
  return text.replace(wanted, replacement);
};
