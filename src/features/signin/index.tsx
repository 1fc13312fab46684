import { featureStack } from '@/ui/feature-stack';

import { LoginScreen } from './login-screen';

export const AuthStack = featureStack({ Loginscreen: LoginScreen });
