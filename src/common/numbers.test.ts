import { formatNumber, formatPhoneNumber } from './numbers';

test.each([
  [null, ''],
  [0, '0'],
  [999, '999'],
  [1000, '1,000'],
  [100000, '1,00,000'],
  [1234567, '12,34,567'],
  [1234.5, '1,234.5'],
  ['1234.50', '1,234.50'],
  ['1,234,567', '12,34,567'],
  ['98765.4321', '98,765.4321'],
  [-123, '-123'],
  [-1234, '-1,234'],
  [-123456, '-1,23,456'],
  ['1.2.3', '1.2'],
])('%p is written as %p', (value, text) => expect(formatNumber(value)).toBe(text));

test.each([
  ['+919800000123', '9800000123'],
  [919800000123, '9800000123'],
  ['9198000001', '9198000001'],
  [null, ''],
])('the phone number %p is shown as %p', (number, text) =>
  expect(formatPhoneNumber(number)).toBe(text),
);
