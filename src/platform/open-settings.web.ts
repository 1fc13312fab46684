// Only the browser's user can open its settings.
export const openSettings = () => false;
