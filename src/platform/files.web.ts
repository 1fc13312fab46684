/** Downloads the file. */
export async function saveFile(content: Uint8Array, name: string) {
  const address = URL.createObjectURL(new Blob([content as Uint8Array<ArrayBuffer>]));
  const link = Object.assign(document.createElement('a'), { href: address, download: name });
  link.click();
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
  return address;
}

/** Opens the browser's own print page, which can also save a PDF. */
export async function savePdf(html: string, name: string, check: () => void) {
  const frame = document.createElement('iframe');
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0; visibility: hidden';
  frame.srcdoc = html;
  await new Promise((resolve) => {
    frame.onload = resolve;
    document.body.append(frame);
  });
  try {
    check();
  } catch (error) {
    frame.remove();
    throw error;
  }
  const { title } = document;
  // The print page suggests the title as the file's name.
  document.title = name.replace(/\.pdf$/, '');
  const page = frame.contentWindow!;
  page.onafterprint = () => {
    document.title = title;
    frame.remove();
  };
  page.print();
  return '';
}

// The browser has already given the file to the user.
export const copyToDownloads = async (_address: string, _mimeType: string, _check: () => void) =>
  true;
