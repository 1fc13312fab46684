import { messageOf } from '@/api/answers';
import { getRows, patchAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { compactObject, filterOutNullValues } from '@/common/form';

import type { DefaulterInfo, DefaulterInfoVersion } from './records';

type Serial = string | number;

const fetchVersions = (serial: Serial, signal?: AbortSignal) =>
  getRows<DefaulterInfoVersion>(URLS.DefaulterFetchINFOURL, { path: { MemKey: serial }, signal });

/** All that workers have learnt about a defaulter. It isn't paginated. */
export const useVersions = (applied: Applied<Serial> | null) =>
  usePagedList({
    name: 'defaulterInformation',
    applied,
    load: (serial, _page, signal) => fetchVersions(serial, signal),
    pageSize: Infinity,
    idOf: ({ id }) => id,
  });

type Save = {
  serial: Serial;
  info: DefaulterInfo;
  /** The version that is edited. */
  version: DefaulterInfoVersion | undefined;
  isMine: (version: DefaulterInfoVersion) => boolean;
};

/**
 * Updates a version, or adds the worker's own. That is looked for first: an earlier try may have
 * got through without a response, and adding isn't idempotent.
 */
export async function saveInformation({ serial, info, version, isMine }: Save) {
  // Send empty places too: the service would keep the stale ones of the former PIN code.
  const written = filterOutNullValues(info);
  const own = version ?? (await fetchVersions(serial)).filter(isMine).at(-1);
  if (!own) {
    const path = { MemKey: serial };
    return messageOf(await postAPI(URLS.DefaulterAddINFOtURL, { path, body: written }));
  }
  const path = { MemKey: serial, Id: own.id };
  const body = { ...compactObject(own), isEdited: true, ...written };
  return messageOf(await patchAPI(URLS.DefaulterUpdateINFOtURL, { path, body }));
}
