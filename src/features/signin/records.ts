import { isEmail, isMobileNumber } from '@/common/input';
import { validate, type Rule } from '@/common/rules';
import type { FamilyCodeMember, SignInResult } from '@/session/records';
import { INDIA, isWholePin } from '@/shared-views/address/countries';

/** An opaque id of a pending step, sent back as received. */
type SessionId = unknown;

/** The response to a request for a code. `attemptsLeft` tells how many more can be requested. */
export type SentCode = {
  sessionId?: SessionId;
  attemptsLeft?: number;
};

/** A password reset, asked for by the user or, with `forcePwdReset`, demanded at sign-in. */
export type PasswordReset = SentCode & {
  email: string;
  forcePwdReset?: boolean;
  firstName?: string;
  lastName?: string;
};

/** The proof that the user belongs to a family of the registry. */
export type FamilyCodeCheck = {
  sessionId?: SessionId;
  fcode: string;
  member: FamilyCodeMember;
  session2Id?: SessionId;
  attempts?: number;
  /** The phone that the code went to, as far as the service shows it. */
  target?: string | number | null;
};

/** The choice of one account among those of a person with several roles. */
export type RoleMerge = SignInResult & {
  /** The address that the code goes to. It may differ from the primary account's. */
  verifiedEmail: string;
  primaryAccount: string;
  session2Id?: SessionId;
  attempts?: number;
};

export type RegistrationDetails = {
  firstName: string;
  lastName: string;
  email: string;
  contactNumber: string;
  address: string;
  pinCode: number;
  stateName?: string;
  /** Null: the PIN code has several districts, and none was chosen. */
  districtName?: string | null;
  role: string;
  password: string;
  confirmPassword: string;
};

/** A registration that waits for its two codes. */
export type Registration = {
  userSession?: SessionId;
  phoneSession?: SessionId;
  emailSession?: SessionId;
  mobile: string;
  email: string;
};

type Typed = Pick<RegistrationDetails, 'contactNumber' | 'email'> & { pinCode: string };

/** A valid phone number and e-mail address, and no half PIN code. The service judges the rest. */
export const registrationRules: Rule<Typed>[] = [
  {
    field: 'contactNumber',
    test: isMobileNumber,
    message: 'Mobile number should be 10 digits',
  },
  { field: 'email', test: isEmail, message: 'Please check email' },
  {
    field: 'pinCode',
    test: (pin) => !pin || isWholePin(pin, INDIA),
    message: 'PIN Code is incomplete',
  },
];

/** What is wrong, in one sentence. */
export function refusalOf(typed: Typed) {
  const { contactNumber, email, pinCode } = validate(typed, registrationRules);
  if (contactNumber && email) return 'Email & Contact are required and should be in proper format';
  return contactNumber ?? email ?? pinCode ?? null;
}
