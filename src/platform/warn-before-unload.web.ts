let dialling = false;

/**
 * Makes the browser ask before it closes or reloads the page, until the returned function is
 * called.
 */
export function warnBeforeUnload() {
  // Each caller has its own listener: a shared one would go away with the first caller.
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
