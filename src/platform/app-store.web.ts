// A browser always has the newest version.
export const installedVersion = '';

export const readStorePage = async () => '';

export const openStorePage = () => {};
