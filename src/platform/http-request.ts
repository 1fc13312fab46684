export type HttpRequest = {
  method: string;
  headers: Record<string, string>;
  body?: BodyInit;
  signal: AbortSignal;
  /**
   * Told whenever something has gone or come: how much of the answer is there, in percent, once its
   * length is known.
   */
  onBytes: (percentage?: number) => void;
};

export type HttpAnswer = { status: number; text: string };

export const percentageOf = (loaded: number, total: number) =>
  total > 0 ? Math.min(100, Math.round((loaded / total) * 100)) : undefined;

/** One request that also tells how its body goes out. A `fetch` never does. */
export const sendXhr = (
  url: string,
  { method, headers, body, signal, onBytes }: HttpRequest,
): Promise<HttpAnswer> =>
  new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest();
    xhr.open(method, url);
    for (const [name, value] of Object.entries(headers)) xhr.setRequestHeader(name, value);
    // On phones a text would reach the script in hundreds of pieces, and Android counts none of them.
    xhr.responseType = 'blob';
    xhr.onreadystatechange = () => onBytes();
    xhr.upload.onprogress = () => onBytes();
    xhr.onprogress = ({ loaded, total }) => onBytes(percentageOf(loaded, total));
    xhr.onload = () =>
      new Response(xhr.response)
        .text()
        .then((text) => resolve({ status: xhr.status, text }), reject);
    xhr.onerror = xhr.ontimeout = xhr.onabort = () => reject(new Error('No answer'));
    signal.addEventListener('abort', () => xhr.abort());
    xhr.send(body);
  });
