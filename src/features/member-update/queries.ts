import { messageOf } from '@/api/answers';
import { getData, patchAPI, postData } from '@/api/client';
import { URLS } from '@/api/urls';
import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import { SOMETHING_WENT_WRONG } from '@/common/toast';

import {
  bodyOf,
  type MemberSearchResult,
  type MemberUpdateRecord,
  type UpdateForm,
} from './records';

type Found = MemberSearchResult[] | undefined;

/** Finds members by a serial number. */
export const useSerialSearch = (onAnswer: (found: Found, serial: string | number) => void) =>
  useLookup(
    (memberKey: string | number, signal) =>
      postData<Found>(URLS.memSearchURL, { body: { memberKey }, signal }),
    onAnswer,
  );

/** Loads the record of one member to be corrected. */
export const useUpdateRecord = (onLoaded: (record: MemberUpdateRecord) => void) =>
  useAction(
    async (memberKey: number) => {
      const record = await getData<MemberUpdateRecord | undefined>(URLS.searchSpecificMember, {
        path: { memberKey },
      });
      if (!record) throw new Error(SOMETHING_WENT_WRONG);
      return record;
    },
    { onSuccess: onLoaded },
  );

/** Files the whole form as a correction; what the service says to it is handed on. */
export const useCorrection = (onFiled: (message: string, filed: UpdateForm) => void) =>
  useAction(
    async (memberKey: MemberUpdateRecord['memberKey'], form: UpdateForm) =>
      messageOf(
        await patchAPI(URLS.submitUpdateData, {
          path: { memberCode: memberKey },
          body: bodyOf(form),
        }),
      ),
    { onSuccess: (message, _memberKey, form) => onFiled(message, form) },
  );
