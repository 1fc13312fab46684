import { sendXhr, type HttpAnswer, type HttpRequest } from './http-request';

/** Sends one request. Rejects without an answer. */
export const sendHttp = (url: string, request: HttpRequest): Promise<HttpAnswer> =>
  sendXhr(url, {
    ...request,
    // Keeps the answer out of Android's `http-cache` (OkHttp's `CacheStrategy.isCacheable`). For
    // iPhones `plugins/native-project.js` takes the disk from the cache.
    headers: { ...request.headers, 'Cache-Control': 'no-store' },
  });
