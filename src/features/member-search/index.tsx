export { MastersearchScreen } from './master-search-screen';

/** The same searches for the sheets of other features, where the user picks a member. */
export { useMemberSearches } from './use-member-searches';
export type { MemberSearchHit } from './records';

declare module '@/common/navigation' {
  interface Routes {
    /** With a name that is searched at once. */
    'Master search': { memName?: string } | undefined;
  }
}
