// The browser has already given the file to the user.
export const shareFile = async (_address: string, _mimeType: string, _check: () => void) => {};
