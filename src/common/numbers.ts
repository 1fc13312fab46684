/** Groups digits the Indian way: 1234567 becomes "12,34,567". A fraction stays as it is. */
export function formatNumber(value?: number | string | null) {
  if (value === null || value === undefined) return '';
  const [whole, fraction] = String(value).split('.');
  const digits = whole.replaceAll(',', '');
  const head = digits.slice(0, -3).replace(/\B(?=(\d\d)+$)/g, ',');
  const comma = head === '' || head === '-' ? '' : ',';
  return head + comma + digits.slice(-3) + (fraction === undefined ? '' : `.${fraction}`);
}

/** An Indian mobile number without the country's prefix; any other number stays as it is. */
export function formatPhoneNumber(number?: number | string | null) {
  const text = String(number ?? '');
  return text.length >= 12 ? text.replace(/^\+?91/, '') : text;
}

/** A number without "+91", whatever its length. */
export const withoutPlus91 = (number?: number | string | null) =>
  String(number ?? '').replace(/^\+91/, '');

/** A record without the zeros that stand for "nothing", such as a PIN code or phone number of 0. */
export const withoutZeros = <Fields extends object>(record: Fields) =>
  Object.fromEntries(
    Object.entries(record).filter(([, value]) => value !== 0 && value !== '0'),
  ) as Partial<Fields>;
