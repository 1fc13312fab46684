import { sendXhr, type HttpAnswer, type HttpRequest } from './http-request';

/** Sends one request. Rejects if no answer comes. */
export const sendHttp = (url: string, request: HttpRequest): Promise<HttpAnswer> =>
  sendXhr(url, {
    ...request,
    // Keeps the answer out of Android's `http-cache` (OkHttp's `CacheStrategy.isCacheable`). On
    // iPhones `plugins/native-project.js` keeps the cache off the disk.
    headers: { ...request.headers, 'Cache-Control': 'no-store' },
  });
