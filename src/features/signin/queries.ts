import { dataOf, messageOf, rowsOf, type Answer } from '@/api/answers';
import { postAPI, postData } from '@/api/client';
import { URLS } from '@/api/urls';
import { SOMETHING_WENT_WRONG } from '@/common/toast';
import type { FamilyCodeMember } from '@/session/records';

import type {
  FamilyCodeCheck,
  PasswordReset,
  Registration,
  RegistrationDetails,
  RoleMerge,
  SentCode,
} from './records';

/** A response without a session id is a failure: the service would accept no code for it. */
function opened<Session>(session: Session): Session {
  if (!session) throw new Error(SOMETHING_WENT_WRONG);
  return session;
}

async function openSession(url: string, body: object): Promise<SentCode> {
  const sent = await postData<SentCode | undefined>(url, { body });
  return { sessionId: opened(sent?.sessionId), attemptsLeft: sent?.attemptsLeft };
}

// A forgotten password, or one that has to be changed

export const sendResetCode = (email: string) => openSession(URLS.forgotPasswordSendCode, { email });

/** These two fields mark a password change that the service itself has demanded. */
const resetMode = ({ forcePwdReset, email }: Partial<PasswordReset>) =>
  forcePwdReset ? { forcePwdReset, emailId: email } : {};

export async function checkResetCode(reset: Partial<PasswordReset>, verificationCode: string) {
  const body = { ...resetMode(reset), verificationCode, sessionId: reset.sessionId };
  const answer = await postAPI<Answer<Partial<PasswordReset>>>(URLS.forgotPasswordVerifyCode, {
    body,
  });
  const { sessionId, firstName, lastName } = dataOf(answer) ?? {};
  return {
    message: messageOf(answer),
    data: { sessionId: opened(sessionId), firstName, lastName },
  };
}

export const changePassword = (
  reset: Partial<PasswordReset>,
  passwords: { newPassword: string; confirmPassword: string },
) =>
  postAPI(URLS.forgotPasswordVerifyCode, {
    body: { ...resetMode(reset), ...passwords, sessionId: reset.sessionId },
  }).then(messageOf);

// Further steps of sign-in. The service tells them apart by their fields.

export const listFamily = async (asked: { fcode: string; sessionId: unknown }) =>
  rowsOf<FamilyCodeMember>(await postData(URLS.sessionFcMembers, { body: asked, onlyReads: true }));

export async function sendMemberCode({ sessionId, fcode, member }: Partial<FamilyCodeCheck>) {
  const sent = await postData<Partial<FamilyCodeCheck> | undefined>(URLS.loginURL, {
    body: {
      sessionId,
      familyCode: fcode,
      phlMemCode: member?.mem_key,
      memName: member?.mem_name,
      memSurname: member?.mem_surname,
    },
  });
  return { session2Id: opened(sent?.session2Id), attempts: sent?.attempts, target: sent?.target };
}

export const checkMemberCode = (session2Id: unknown, otpValue: string) =>
  postAPI(URLS.loginURL, { body: { session2Id, otpValue } }).then(messageOf);

export async function sendRoleCode({ verifiedEmail, sessionId }: Partial<RoleMerge>) {
  const body = { verifiedEmail, sessionId };
  const sent = await postData<Partial<RoleMerge> | undefined>(URLS.loginURL, { body });
  return { session2Id: opened(sent?.sessionId), attempts: sent?.attempts };
}

export const checkRoleCode = (merge: Partial<RoleMerge>, otpValue: string) =>
  postAPI(URLS.loginURL, {
    body: {
      verifiedEmailSession: merge.session2Id,
      otpValue,
      primaryEmail: merge.primaryAccount,
    },
  }).then(messageOf);

// Registration

export const sendPhoneCode = ({ mobile, userSession }: Partial<Registration>) =>
  openSession(URLS.newUserSendOtpPhone, { mobileNo: mobile, sessionId: userSession });

export const sendEmailCode = ({ email, userSession }: Partial<Registration>) =>
  openSession(URLS.newUserSendOtpEmail, { email, sessionId: userSession });

/** Stores the user's details and has both codes sent. */
export async function startRegistration(details: RegistrationDetails): Promise<Registration> {
  const user = await openSession(URLS.newUserDetails, details);
  const begun = {
    userSession: user.sessionId,
    mobile: details.contactNumber,
    email: details.email,
  };
  const byEmail = await sendEmailCode(begun);
  const byPhone = await sendPhoneCode(begun);
  return { ...begun, emailSession: byEmail.sessionId, phoneSession: byPhone.sessionId };
}

export const finishRegistration = (
  { userSession, emailSession, phoneSession }: Partial<Registration>,
  codes: { emailOtp: string; mobileOtp: string },
) =>
  postAPI(URLS.registerNewUser, {
    body: {
      sessionIdUser: userSession,
      sessionIdEmail: emailSession,
      sessionIdMobile: phoneSession,
      ...codes,
    },
  }).then(messageOf);
