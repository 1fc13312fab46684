/** For what is unsaved on a page that the browser may close. A phone leaves the app as it is. */
export const warnBeforeUnload = () => () => {};

/** Opens the dialler. */
export const whileDialling = <Result>(open: () => Result) => open();
