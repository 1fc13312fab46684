export type HttpRequest = {
  method: string;
  headers: Record<string, string>;
  body?: BodyInit;
  signal: AbortSignal;
  /**
   * Called at each progress event of upload or download. Gets the percentage of the download, once
   * its length is known.
   */
  onBytes: (percentage?: number) => void;
};

export type HttpAnswer = { status: number; text: string };

export const percentageOf = (loaded: number, total: number) =>
  total > 0 ? Math.min(100, Math.round((loaded / total) * 100)) : undefined;

/** An `XMLHttpRequest`, because `fetch` has no upload progress. */
export const sendXhr = (
  url: string,
  { method, headers, body, signal, onBytes }: HttpRequest,
): Promise<HttpAnswer> =>
  new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest();
    xhr.open(method, url);
    for (const [name, value] of Object.entries(headers)) xhr.setRequestHeader(name, value);
    // Not "text": on phones it would reach JavaScript in hundreds of chunks, and Android reports no
    // progress for it.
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
