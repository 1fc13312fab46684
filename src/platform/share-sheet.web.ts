// The browser has handed the file over already.
export const shareFile = async (_address: string, _mimeType: string, _check: () => void) => {};
