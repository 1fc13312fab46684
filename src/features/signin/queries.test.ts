import { playService, sealed } from '../../../tests/service';
import {
  changePassword,
  checkMemberCode,
  checkResetCode,
  checkRoleCode,
  finishRegistration,
  sendEmailCode,
  sendMemberCode,
  sendPhoneCode,
  sendResetCode,
  sendRoleCode,
} from './queries';

const passwords = { newPassword: 'Monsoon@72', confirmPassword: 'Monsoon@72' };

test.each<[string, () => Promise<unknown>]>([
  ['new password', () => changePassword({}, passwords)],
  ['family member', () => checkMemberCode('s', '111111')],
  ['primary account', () => checkRoleCode({}, '111111')],
  ['registration', () => finishRegistration({}, { emailOtp: '1', mobileOtp: '2' })],
])('a %s counts as saved only if the service itself has answered', async (_, write) => {
  playService(() => ({ status: 200, text: '<html>Pay for this Wi-Fi</html>' }));
  await expect(write()).rejects.toThrow('Something went wrong');
  playService(() => ({ status: 200, text: '' }));
  await write();
});

test.each<[string, () => Promise<unknown>]>([
  ['reset', () => sendResetCode('asha@kx.example')],
  ['new password', () => checkResetCode({}, '111111')],
  ['family member', () => sendMemberCode({})],
  ['primary account', () => sendRoleCode({})],
  ['phone', () => sendPhoneCode({})],
  ['e-mail address', () => sendEmailCode({})],
])('an answer that opens no session for the %s is a failure', async (_, ask) => {
  for (const data of [undefined, null, { attemptsLeft: 2 }]) {
    playService(() => sealed({ message: 'Sent', data }));
    await expect(ask()).rejects.toThrow('Something went wrong');
  }
});
