// A page can't open the browser's settings: only the user can.
export const openSettings = () => false;
