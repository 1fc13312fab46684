let dialling = false;

/**
 * Lets the browser ask before the page is closed or loaded anew, until the function that comes back
 * is called.
 */
export function warnBeforeUnload() {
  // A listener for each holder: the same one would go with the first of them.
  const ask = (event: BeforeUnloadEvent) => {
    if (!dialling) event.preventDefault();
  };
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}

/** Opens the dialler without that question: browsers take its address for another page. */
export function whileDialling<Result>(open: () => Result) {
  dialling = true;
  try {
    return open();
  } finally {
    dialling = false;
  }
}
