import { resolvePathVariables } from './request-url';
import { config, URLS } from './urls';

test('every address is a base followed by whole segments', () => {
  const broken = Object.entries(URLS).filter(([, url]) => {
    const base = [config.baseURLAPIV1, config.baseURLAPIV2].find((start) => url.startsWith(start));
    return !base || !/^(\/:?\w[\w-]*(:\w+[\w-]*)?)+$/.test(url.slice(base.length));
  });
  expect(broken).toEqual([]);
});

test.each([
  [URLS.fetchMyAndOthersKXNFList, { fetchType: 'my' }, '/kxnf/fetch-my-kxnf-list'],
  [URLS.getDistrictAndFinalReviewURL, { type: 'final' }, '/members/final-review-history'],
  [URLS.DefaulterUpdateINFOtURL, { MemKey: 7, Id: 3 }, '/defaulter/update-info/7/3'],
])('%s takes its variables', (url, variables, path) => {
  expect(resolvePathVariables(url, variables)).toBe(config.baseURLAPIV1 + path);
});
