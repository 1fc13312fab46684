import { addressOf } from './file-part';

const extensionOf = (name: string) => name.slice(name.lastIndexOf('.') + 1).toLowerCase();

/** The address of one photo, or null when the user left without one. */
export const pickImage = (from: 'camera' | 'library') =>
  new Promise<string | null>((resolve) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = 'image/jpeg,image/png';
    input.hidden = true;
    if (from === 'camera') input.capture = 'environment';
    const finish = () => {
      const file = input.files?.[0];
      input.remove();
      resolve(file ? addressOf(file, extensionOf(file.name)) : null);
    };
    input.addEventListener('change', finish);
    input.addEventListener('cancel', finish);
    // Safari tells of a choice only when the input stands in the page.
    document.body.append(input);
    input.click();
  });
