import { refusalOf } from './records';

test.each([
  ['9812345678', 'rina@kx.example', null],
  ['9812345678', 'rina@kx', 'Please check email'],
  ['9812345678', 'rina@kx.example ', 'Please check email'],
  ['5812345678', 'rina@kx.example', 'Mobile number should be 10 digits'],
  ['981234567', 'rina@kx.example', 'Mobile number should be 10 digits'],
  ['', '', 'Email & Contact are required and should be in proper format'],
  ['9812345678', 'rina@kx.example', 'PIN Code is incomplete', '7411'],
])('a registration with "%s" and "%s": %s', (contactNumber, email, refusal, pinCode = '') => {
  expect(refusalOf({ contactNumber, email, pinCode })).toBe(refusal);
});
