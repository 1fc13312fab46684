import { messageOf } from '@/api/answers';
import { getRows, patchAPI, postAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import type { Applied } from '@/api/use-applied';
import { usePagedList } from '@/api/use-paged-list';
import { compactObject, deepEqual, fillIn, filterOutNullValues } from '@/common/form';

import { infoGroups, infoIn, type DefaulterInfo, type DefaulterInfoVersion } from './records';

type Serial = string | number;

const fetchVersions = (serial: Serial, signal: AbortSignal) =>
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
  /** What was in the form before it was edited. */
  start: DefaulterInfo;
  /** The version that is edited. */
  version: DefaulterInfoVersion | undefined;
  isMine: (version: DefaulterInfoVersion) => boolean;
};

async function editVersion(own: DefaulterInfoVersion, { serial, info }: Save) {
  const path = { MemKey: serial, Id: own.id };
  // Send empty places too: the service would keep the stale ones of the former PIN code.
  const body = { ...compactObject(own), isEdited: true, ...filterOutNullValues(info) };
  return messageOf(await patchAPI(URLS.DefaulterUpdateINFOtURL, { path, body }));
}

const addVersion = idempotentWrite({
  keyOf: ({ serial }: Save) => `information about ${serial}`,
  send: async ({ serial, info }) => {
    const request = { path: { MemKey: serial }, body: filterOutNullValues(info) };
    return messageOf(await postAPI(URLS.DefaulterAddINFOtURL, request));
  },
  // The worker may have added his version on another phone.
  looksFirst: true,
  look: async (save, sent, signal) => {
    const own = (await fetchVersions(save.serial, signal)).filter(save.isMine).at(-1);
    if (!own) return NOT_ARRIVED;
    const stored = infoIn(own);
    // The worker may have edited the form since the try that got through.
    const known = [save.start, ...sent.map(({ info }) => info)];
    const isFromHere = known.some((info) => deepEqual(info, stored));
    const info = isFromHere ? save.info : fillIn(stored, save.info, infoGroups);
    return () => editVersion(own, { ...save, info });
  },
});

/** Updates a version, or adds the worker's own. Each worker has one at most. */
export const saveInformation = (save: Save) =>
  save.version ? editVersion(save.version, save) : addVersion(save);
