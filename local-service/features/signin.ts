import { Refusal, type Operations } from '../operation';
import { createToken } from '../protocol';
import { checkCode, endSteps, findStep, openStep, sendCode } from '../shared/codes';
import { familyOf } from '../shared/members';
import type { Store } from '../store';
import { newUser, type User } from '../users';

/** The user has done what his sign-in still asked for: the codes sent for it are void. */
function settle(store: Store, user: User, done: User['pending']) {
  if (user.pending === done) delete user.pending;
  endSteps(store, user);
}

const linkedAccounts = ({ email, profile }: User) => [
  { role_name: profile.role_name, email_id: email },
  { role_name: 'Mandir Worker', email_id: `mandir.${email}` },
  { role_name: 'Ritwik', email_id: `ritwik.${email}` },
];

type LinkedAccount = ReturnType<typeof linkedAccounts>[number];

/** Merges a person's accounts into the chosen one, with the e-mail address that he has verified. */
function makePrimary(user: User, chosen: LinkedAccount, verifiedEmailId?: string) {
  const { profile, roles } = user;
  const { role_name, email_id: email } = chosen;
  const mergedEmails = linkedAccounts(user).map(({ email_id }) => email_id);
  for (const role of roles) if (role.name === profile.role_name) role.name = role_name;
  Object.assign(profile, { role_name, verifiedEmailId });
  Object.assign(user, { email, mergedEmails });
}

function signIn(store: Store, user: User) {
  if (user.blocked) throw new Refusal('Your account is blocked', 401);
  switch (user.pending) {
    case 'approval':
      throw new Refusal('Your account is waiting for approval', 401);
    case 'new password':
      return { forcePwdReset: true, ...sendCode(store, user, user.profile.contact_number) };
    case 'family member':
      return { requiredFamilyCode: true, sessionId: openStep(store, user) };
    case 'primary account':
      return {
        requiredVerifiedEmail: true,
        sessionId: openStep(store, user),
        linkedAccounts: linkedAccounts(user),
      };
    default:
      return { accessToken: createToken(user.id), permissionsV3: user.permissions };
  }
}

function userOf(store: Store, email: unknown) {
  const address = String(email).toLowerCase();
  return store.users.find((user) => [user.email, ...(user.mergedEmails ?? [])].includes(address));
}

export const signInOperations: Operations = {
  // Every step of sign-in comes here; its fields tell which one it is.
  'POST v1/auth/signin': ({ store, body }) => {
    if ('otpValue' in body) {
      const session = body.session2Id ?? body.verifiedEmailSession;
      const { user, familyCode, to } = checkCode(store, session, body.otpValue);
      if (familyCode) Object.assign(user.profile, { family_code: familyCode, contact_number2: to });
      const primary = linkedAccounts(user).find(({ email_id }) => email_id === body.primaryEmail);
      if (primary) makePrimary(user, primary, to);
      settle(store, user, familyCode ? 'family member' : 'primary account');
      return { message: 'Verified' };
    }
    if ('phlMemCode' in body) {
      const { user } = findStep(store, body.sessionId);
      const { sessionId, attemptsLeft } = sendCode(store, user, user.profile.contact_number);
      findStep(store, sessionId).familyCode = body.familyCode;
      const target = `XXXXX${user.profile.contact_number.slice(-5)}`;
      return { data: { session2Id: sessionId, attempts: attemptsLeft, target } };
    }
    if ('verifiedEmail' in body) {
      const { user } = findStep(store, body.sessionId);
      const { sessionId, attemptsLeft } = sendCode(store, user, body.verifiedEmail);
      return { data: { sessionId, attempts: attemptsLeft, target: body.verifiedEmail } };
    }
    const user = userOf(store, body.email);
    if (!user || user.password !== body.password) {
      throw new Refusal('Invalid email or password', 401);
    }
    return { data: signIn(store, user) };
  },
  'POST v1/auth/session-fc-members': ({ store, body }) => {
    findStep(store, body.sessionId);
    const family = familyOf(store, body.fcode);
    if (!family.length) throw new Refusal('No family has this code', 404);
    return {
      data: family.map(({ code, name, surname, lastOffering }) => ({
        mem_key: code,
        mem_name: name,
        mem_surname: surname,
        mem_last_transaction_date: lastOffering,
      })),
    };
  },

  'POST v1/auth/send-verification-code': ({ store, body }) => {
    const user = userOf(store, body.email);
    if (!user) throw new Refusal('This email is not registered', 404);
    return { data: sendCode(store, user, user.email) };
  },
  // Is called twice: with the code, then with the new password.
  'POST v1/auth/verify-reset-password': ({ store, body }) => {
    if ('verificationCode' in body) {
      const { user } = checkCode(store, body.sessionId, body.verificationCode);
      const { first_name: firstName, last_name: lastName } = user.profile;
      const sessionId = openStep(store, user);
      return { message: 'Code verified', data: { sessionId, firstName, lastName } };
    }
    const { user, code } = findStep(store, body.sessionId);
    if (code) throw new Refusal('Verify the code first');
    if (body.newPassword !== body.confirmPassword) throw new Refusal('The passwords differ');
    user.password = body.newPassword;
    settle(store, user, 'new password');
    return { message: 'Password changed' };
  },

  'POST v1/auth/new-user-details': ({ store, body }) => {
    const { firstName, lastName, password, confirmPassword, stateName, districtName } = body;
    if (![firstName, lastName, password].every((text) => text?.trim()))
      throw new Refusal('Enter your first name, your last name and a password');
    if (password !== confirmPassword) throw new Refusal('The passwords differ');
    // His PIN code lies in several districts.
    if (stateName && districtName === null) throw new Refusal('Choose your district');
    // Without a state or a district he would work in the whole country, or in the whole state.
    if (!stateName || !districtName) throw new Refusal('Enter a valid PIN code');
    if (userOf(store, body.email)) throw new Refusal('This email is already registered');
    const user = newUser(
      {
        email: body.email.toLowerCase(),
        password,
        shows: 'registered in the app',
        areas: [{ state: stateName, district: districtName }],
        pending: 'approval',
        first_name: firstName,
        last_name: lastName,
        role_name: body.role,
        state_name: stateName,
        district_name: districtName,
        contact_number: body.contactNumber,
        address: body.address,
        pincode: String(body.pinCode),
        family_code: '',
      },
      store.users.length + 1,
    );
    return { data: { sessionId: openStep(store, user) } };
  },
  'POST v1/auth/verification/email/send-code': ({ store, body }) => ({
    data: sendCode(store, findStep(store, body.sessionId).user, body.email),
  }),
  'POST v1/auth/verification/mobile/send-code': ({ store, body }) => ({
    data: sendCode(store, findStep(store, body.sessionId).user, body.mobileNo),
  }),
  'POST v1/auth/register-user': ({ store, body }) => {
    const { user } = findStep(store, body.sessionIdUser);
    checkCode(store, body.sessionIdEmail, body.emailOtp);
    checkCode(store, body.sessionIdMobile, body.mobileOtp);
    endSteps(store, user);
    store.users.push(user);
    return { message: 'Registered' };
  },
};
