/** On phones a layer closes the keyboard as it opens: the user sees that he can't type on. */
export function afterTyping(_own: unknown, run: () => void) {
  run();
  return () => {};
}
