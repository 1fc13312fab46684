import { featureStack } from '@/ui/feature-stack';

import { VerifyFCScreen } from './family-code-screen';
import { LoginScreen } from './login-screen';
import { VerifyMemberScreen } from './member-code-screen';
import { ResetSuccess } from './new-password-screen';
import { VerifyNewUserScreen } from './new-user-codes-screen';
import { RegisterScreen } from './register-screen';
import { VerifyPassword } from './reset-code-screen';
import { ResetPassword } from './reset-password-screen';
import { RoleMergeVerifyScreen } from './role-merge-code-screen';
import { RoleMergeScreen } from './role-merge-screen';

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
