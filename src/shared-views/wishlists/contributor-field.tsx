import type { UseQueryResult } from '@tanstack/react-query';

import { ChoiceField, rowsFrom } from '@/ui/forms/choice';

import type { WishlistContributor } from './items';

/**
 * Colleagues begin while the user works, so a list older than this is stale: it is refetched when
 * the field opens.
 */
const LASTS_MS = 30_000;

type Props = {
  label: string;
  /** Loaded lazily, when the field opens. */
  list: UseQueryResult<WishlistContributor[]>;
  contributor: WishlistContributor | undefined;
  onChange: (contributor: WishlistContributor | undefined) => void;
};

/** Narrows to what one user has put into wishlists. */
export const ContributorField = ({ label, list, contributor, onChange }: Props) => (
  <ChoiceField
    label={label}
    title="Select a Field worker"
    prompt="Select a Field worker"
    emptyText="No search results found"
    {...rowsFrom<WishlistContributor>(list, LASTS_MS)}
    text={({ name }) => name}
    subtitle={({ email }) => (email ? `(${email})` : undefined)}
    asWritten
    search={{ placeholder: 'Search contributor user' }}
    value={contributor?.name}
    isChosen={({ userId }) => userId === contributor?.userId}
    onChoose={onChange}
    onClear={() => onChange(undefined)}
    optional
  />
);
