import type { SignInResult } from '@/session/records';
import { featureStack } from '@/ui/feature-stack';

import { VerifyFCScreen } from './family-code-screen';
import { LoginScreen } from './login-screen';
import { VerifyMemberScreen } from './member-code-screen';
import { ResetSuccess } from './new-password-screen';
import { VerifyNewUserScreen } from './new-user-codes-screen';
import { RegisterScreen } from './register-screen';
import { VerifyPassword } from './reset-code-screen';
import type { FamilyCodeCheck, PasswordReset, Registration, RoleMerge } from './records';
import { ResetPassword } from './reset-password-screen';
import { RoleMergeVerifyScreen } from './role-merge-code-screen';
import { RoleMergeScreen } from './role-merge-screen';

/** What a step hands over to the next. */
type RouteData<Data> = { data: Partial<Data> };

declare module '@/common/navigation' {
  interface Routes {
    Loginscreen: undefined;
    Resetpassword: undefined;
    VerifyOTP: RouteData<PasswordReset>;
    Resetsuccess: RouteData<PasswordReset>;
    VerifyFCscreen: RouteData<FamilyCodeCheck>;
    VerifyMemberscreen: RouteData<FamilyCodeCheck>;
    RoleMergescreen: RouteData<SignInResult>;
    RoleMergeVerifyscreen: RouteData<RoleMerge>;
    Registerscreen: undefined;
    Verifynewuserscreen: RouteData<Registration>;
  }
}

export const AuthStack = featureStack({
  Loginscreen: LoginScreen,
  Resetpassword: ResetPassword,
  VerifyOTP: VerifyPassword,
  Resetsuccess: ResetSuccess,
  VerifyFCscreen: VerifyFCScreen,
  VerifyMemberscreen: VerifyMemberScreen,
  RoleMergescreen: RoleMergeScreen,
  RoleMergeVerifyscreen: RoleMergeVerifyScreen,
  Registerscreen: RegisterScreen,
  Verifynewuserscreen: VerifyNewUserScreen,
});
