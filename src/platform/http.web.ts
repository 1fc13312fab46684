import { sendXhr, percentageOf, type HttpAnswer, type HttpRequest } from './http-request';

/** Reports the download's progress while the response streams in. */
function counted({ headers, body }: Response, onBytes: HttpRequest['onBytes']) {
  const total = Number(headers.get('content-length'));
  let loaded = 0;
  return body?.pipeThrough(
    new TransformStream<Uint8Array, Uint8Array>({
      transform(piece, out) {
        loaded += piece.length;
        onBytes(percentageOf(loaded, total));
        out.enqueue(piece);
      },
    }),
  );
}

export async function sendHttp(url: string, request: HttpRequest): Promise<HttpAnswer> {
  const { onBytes, ...rest } = request;
  // An upload may take minutes, and `fetch` has no progress events for it.
  if (request.body instanceof FormData) return sendXhr(url, request);
  // Only this option keeps an answer out of the browser's disk cache.
  const answer = await fetch(url, { ...rest, cache: 'no-store' });
  onBytes();
  return { status: answer.status, text: await new Response(counted(answer, onBytes)).text() };
}
