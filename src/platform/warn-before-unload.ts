/** Only a browser may close a page with unsaved input. A phone leaves the app as it is. */
export const warnBeforeUnload = () => () => {};

/** Opens the dialler. */
export const whileDialling = <Result>(open: () => Result) => open();
