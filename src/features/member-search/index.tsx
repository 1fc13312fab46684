export { MastersearchScreen } from './master-search-screen';

// With `onChoose` other features let their users find a member in these.
export { Globalsearch } from './global-search';
export { Keywordsearch } from './keyword-search';
export { NameSearch } from './name-search';
export type { MemberSearchHit } from './records';

declare module '@/common/navigation' {
  interface Routes {
    /** With a name that is searched at once. */
    'Master search': { memName?: string } | undefined;
  }
}
