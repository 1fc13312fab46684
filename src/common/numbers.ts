/** Groups digits the Indian way: 1234567 becomes "12,34,567". A fraction stays as it is. */
export function formatNumber(value?: number | string | null) {
  if (value === null || value === undefined) return '';
  const [whole, fraction] = String(value).split('.');
  const digits = whole.replaceAll(',', '');
  const head = digits.slice(0, -3).replace(/\B(?=(\d\d)+$)/g, ',');
  const comma = head === '' || head === '-' ? '' : ',';
  return head + comma + digits.slice(-3) + (fraction === undefined ? '' : `.${fraction}`);
}
