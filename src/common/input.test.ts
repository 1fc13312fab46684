import { addressText, nameOrNumber, normalizePhone, phoneDigits, phoneRule, rupees } from './input';
import { validate } from './rules';

const NEPAL = '+977';

test.each([
  ['98765-43210', '9876543210'],
  ['+91 98300 12345', '9830012345'],
  // As copied from a phone's contacts, with invisible marks.
  ['\u202a+91 (0)98300-12345\u202c', '9830012345'],
  ['0091 98300 12345', '9830012345'],
  ['919830012345', '9830012345'],
  ['098300 11111', '9830011111'],
  ['9198765432', '9198765432'],
  ['98765432101', '9876543210'],
  ['051234567', '051234567'],
  ['0091-983-001-2345', '9830012345'],
  ['no number', ''],
  ['+977 98510-12345', '+9779851012345'],
  ['+977 98510-12345', '9851012345', NEPAL],
  ['+91 98300 12345', '9830012345', NEPAL],
  ['+86 139 1099 8888', '13910998888', '+86'],
])('the phone number "%s" counts as "%s", pasted or typed: %#', (...row: string[]) => {
  const [text, kept, abroad] = row;
  const typed = [...text].reduce((before, key) => phoneDigits(before + key, before, abroad), '');
  expect([phoneDigits(text, '', abroad), typed]).toEqual([kept, kept]);
});

test('a letter or sign typed into a phone number removes no digit except selected ones', () => {
  expect(phoneDigits('9830012a345', '9830012345')).toBe('9830012345');
  expect(phoneDigits('9830012a34', '983001234')).toBe('983001234');
  expect(phoneDigits('9830012+345', '9830012345')).toBe('9830012345');
  // Typed over two selected digits.
  expect(phoneDigits('9830012a5', '9830012345')).toBe('98300125');
});

test.each([
  ['a digit deleted from a stored pair', '24731234/4735678', '24731234/24735678', '24731234'],
  ['the sign deleted from a stored pair', '2473123424735678', '24731234/24735678', '24731234'],
  ['a pair pasted over another number', '24731234/45', '+9779851012345', '24731234'],
  ['a number pasted twice', '+97143211234+97143211234', '+97143211234', '+97143211234'],
])('two phone numbers never become a third one: %s', (_, text, before, kept) => {
  expect(phoneDigits(text, before)).toBe(kept);
});

test.each([
  '9123456789 033 2456 7890',
  '9123456789 033/2456 7890',
  '91234 56789 919830012345',
  '+91 91234 56789 2456789',
  '9123456789 / 98300 12345',
  // 91 isn't the country's code here.
  '91234567899830012345',
  '0912345678909830012345',
])('only the first phone number of "%s" is kept', (text) => {
  expect(phoneDigits(text)).toBe('9123456789');
});

test.each([
  ['+91 98300 12345', '9830012345'],
  [919830012345, '9830012345'],
  ['+977 98510-12345', '+9779851012345'],
  [9779851012345, '+9779851012345'],
  ['977-9851012345', '+9779851012345'],
  ['971(0)501234567', '+971501234567'],
  ['245 6789 245 6790', '245 6789 245 6790'],
  ['98300123459', '98300123459'],
  ['98300 12345 / 98300 11111', '98300 12345 / 98300 11111'],
  ['+91 98300 ', '+91 98300 '],
  [null, ''],
])('the stored phone number %j is shown as "%s"', (stored, shown) => {
  expect(normalizePhone(stored)).toBe(shown);
});

test.each([
  // The first two digits may be the country code, so the field can't cut the number to ten.
  ['91830012344', '', false],
  ['91830012344', '91830012344', true],
  ['98300', '', true],
  ['+9779851012345', '', true],
])('the phone number "%s" in place of "%s" may be sent: %s', (typed, stored, isFine) => {
  const number = phoneDigits(typed);
  const errors = validate({ number }, [phoneRule<{ number: string }>('number')], {
    number: stored,
  });
  expect(errors).toEqual(isFine ? {} : { number: expect.any(String) });
});

test.each([
  ['₹ 1,500', '1500'],
  ['Rs. 1,50,000', '150000'],
  ['99.50', '99.50'],
  ['99,50', '99,50'],
])('the amount "%s" counts as "%s"', (text, kept) => {
  expect(rupees(text)).toBe(kept);
});

test('an address becomes one line of capitals with plain punctuation', () => {
  expect(addressText('12, Xavier’s Road –\nKrishnagar')).toBe("12, XAVIER'S ROAD - KRISHNAGAR");
});

test.each([
  ['১০০ ০০০', '100000'],
  ['\u202a+91 98000 00012\u202c', '9800000012'],
  ['09800000012', '9800000012'],
  ['5000 0000 0000', '500000000000'],
  ['007 123', '007123'],
  [' Das 2 ', 'Das 2'],
])('"%s" is searched for as "%s"', (typed, asked) => expect(nameOrNumber(typed)).toBe(asked));
