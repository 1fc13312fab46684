import { messageOf, type Answer } from '@/api/answers';
import { getData, patchAPI, postAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { UserInfo } from '@/session/records';

import type { ProfileChangeRequest } from './records';

export const saveProfile = async (body: ProfileChangeRequest) =>
  messageOf(await patchAPI(URLS.saveChangesProfileURL, { body }));

export const fetchProfile = () => getData<Partial<UserInfo> | undefined>(URLS.fetchProfileURL);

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
    /** The service looks at the same time whether the changed data are free. */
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
