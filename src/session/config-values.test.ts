import {
  configValue,
  extractConfigArrays,
  getLanguageDetails,
  getLanguages,
} from './config-values';

const english = { title: 'Pledge', p1: "I don't", p2: '', p3: '', sign: '' };
const list = [
  { configName: 'COUNTRIES', date: "['NEPAL','BHUTAN']" },
  { configName: 'COUNTRIES', date: "['USA']" },
  { configName: 'APOSTROPHE', date: "['COTE D'IVOIRE']" },
  { configName: 'IDENTITIES', date: "{'caste':['GENERAL'],'gender':['MALE']}" },
  { configName: 'MIN_AGE', date: 12 },
  { configName: 'PLEDGES', date: JSON.stringify({ Bengali: english, English: english }) },
];

test('the first of several settings with one name counts, as stored or read as a list', () => {
  expect(configValue(list, 'COUNTRIES')).toBe("['NEPAL','BHUTAN']");
  expect(extractConfigArrays(list, 'COUNTRIES')).toEqual(['NEPAL', 'BHUTAN']);
  expect(extractConfigArrays(list, 'IDENTITIES')).toEqual({ caste: ['GENERAL'], gender: ['MALE'] });
});

test('pledges keep their apostrophes', () => {
  expect(getLanguages(list, 'PLEDGES')).toEqual(['Bengali', 'English']);
  expect(getLanguageDetails(list, 'PLEDGES', 'English')).toEqual(english);
  expect(getLanguageDetails(list, 'PLEDGES', 'Hindi')).toBeNull();
});

test.each([
  ['an unreadable text', list, 'APOSTROPHE'],
  ['a number', list, 'MIN_AGE'],
  ['a missing entry', list, 'ABSENT'],
  ['a missing list', undefined, 'COUNTRIES'],
])('%s gives nothing', (_, entries, name) => {
  expect(extractConfigArrays(entries, name)).toBeNull();
  expect(getLanguages(entries, name)).toEqual([]);
  expect(getLanguageDetails(entries, name, 'English')).toBeNull();
});
