import { messageOf, type Answer } from '@/api/answers';
import { getData, patchAPI, postAPI } from '@/api/client';
import { idempotentWrite, NOT_ARRIVED } from '@/api/idempotent-write';
import { URLS } from '@/api/urls';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { UserInfo } from '@/session/records';
import { expireProfile } from '@/session/start-up-data';

import { isIn, needsCodes, type ProfileChange, type ProfileChangeRequest } from './records';

type Profile = Partial<UserInfo>;

const fetchProfile = (signal: AbortSignal | undefined) =>
  getData<Profile | undefined>(URLS.fetchProfileURL, { signal });

/**
 * Returns the saved profile, or undefined where codes are needed first. A retry after a lost
 * response asks for no codes again if the change got through.
 */
export const saveProfile = idempotentWrite({
  keyOf: () => 'profile',
  send: async ({ edited, request }: ProfileChange): Promise<Profile | undefined> => {
    if (needsCodes(request)) return undefined;
    messageOf(await patchAPI(URLS.saveChangesProfileURL, { body: request }));
    try {
      return { ...edited, ...(await fetchProfile(undefined)) };
    } catch {
      // The write succeeded, but the refetch failed: show what was sent until the next one.
      expireProfile();
      return edited;
    }
  },
  look: async (change, _sent, signal) => {
    // The write may still be processed after this look, so the cached profile is stale in any case.
    expireProfile();
    const profile = await fetchProfile(signal);
    return profile && isIn(profile, change) ? profile : NOT_ARRIVED;
  },
});

/** A code that was sent or accepted. The next step names it by its session. */
export type Step = { session: string; message: string };

async function takeStep(url: string, body: object): Promise<Step> {
  const answer = await postAPI<Answer<{ sessionId?: string } | undefined>>(url, { body });
  const message = messageOf(answer);
  const session = answer.data?.sessionId;
  if (!session) throw new Error(SOMETHING_WENT_WRONG);
  return { session, message };
}

/** Where codes go, and how each is checked. */
export const channels = {
  number: {
    /** The service also checks that no other user has the new number or e-mail address. */
    send: (mobileNo: string, { email, contactNumber }: ProfileChangeRequest) =>
      takeStep(URLS.sendOTPmobileNumber, {
        mobileNo,
        initialCheck: true,
        checkEmail: email,
        checkMob: contactNumber,
      }),
    check: (verificationCode: string, sessionId: string) =>
      takeStep(URLS.verifyOTPmobileNumber, { verificationCode, sessionId }),
  },
  email: {
    send: (email: string) => takeStep(URLS.sendEmailAPI, { email, duplicateCheck: true }),
    check: (verificationCode: string, sessionId: string) =>
      takeStep(URLS.verifyEmailOTP, { verificationCode, sessionId }),
  },
};
