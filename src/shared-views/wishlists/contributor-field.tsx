import type { UseQueryResult } from '@tanstack/react-query';

import { ChoiceField, rowsFrom } from '@/ui/forms/choice';

import type { WishlistContributor } from './items';

/**
 * Colleagues may add their first members while the user works: a list older than this is refetched
 * when the field opens.
 */
const LASTS_MS = 30_000;

/** Loaded lazily, when the field opens. */
type List = UseQueryResult<WishlistContributor[]>;

/** For a `ChoiceSheet` of the users who put members into wishlists, with `contributor` chosen. */
export const contributorChoice = (list: List, contributor?: WishlistContributor) => ({
  title: 'Select a Field worker',
  emptyText: 'No search results found',
  ...rowsFrom<WishlistContributor>(list, LASTS_MS),
  text: ({ name }: WishlistContributor) => name,
  subtitle: ({ email }: WishlistContributor) => (email ? `(${email})` : undefined),
  asWritten: true,
  search: { placeholder: 'Search contributor user' },
  isChosen: ({ userId }: WishlistContributor) => String(userId) === String(contributor?.userId),
});

type Props = {
  label: string;
  list: List;
  contributor: WishlistContributor | undefined;
  onChange: (contributor: WishlistContributor | undefined) => void;
};

/** Narrows a list to what one user has put into wishlists. */
export const ContributorField = ({ label, list, contributor, onChange }: Props) => (
  <ChoiceField
    label={label}
    prompt="Select a Field worker"
    {...contributorChoice(list, contributor)}
    value={contributor?.name}
    onChoose={onChange}
    onClear={() => onChange(undefined)}
    optional
  />
);
