export { MastersearchScreen } from './master-search-screen';

// With `onChoose` other features let their users find a member in these.
export { Globalsearch } from './global-search';
export { Keywordsearch } from './keyword-search';
export { NameSearch } from './name-search';
export type { MemberSearchHit } from './records';
