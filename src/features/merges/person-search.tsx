import { useState } from 'react';

import type { FailureMeta } from '@/api/failures';
import { FAMILY_CODE_LENGTH } from '@/common/input';
import type { FamilyCodeMember } from '@/session/records';
import { Section } from '@/shared-views/cards/record-card';
import { RadioButtonUpdate } from '@/shared-views/family/family-code-modal';
import { PrimaryButton } from '@/ui/buttons';
import { EmptyText } from '@/ui/empty-text';
import { SearchField } from '@/ui/forms/search-field';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';

import { useSearchLookup } from './use-search-lookup';

type Props = {
  open: boolean;
  onClose: () => void;
  title: string;
  prompt: string;
  height: `${number}%`;
  find: (familyCode: string, signal: AbortSignal) => Promise<FamilyCodeMember[]>;
  /** See `useSearchLookup`. */
  keeps: { whenEmptied?: boolean; afterFailure?: boolean };
  failure?: FailureMeta;
  /** Passes on the picked person. */
  button: { title: string; onPress: (person: FamilyCodeMember) => void; busy?: boolean };
};

/**
 * Lets the user look up another family code of a member, and pick the person there who is this
 * member. What was typed and found is still there at the next opening.
 */
export function PersonSearch(props: Props) {
  const { open, onClose, title, prompt, height, find, keeps, failure, button } = props;
  const { found, unchanged, field } = useSearchLookup(find, { keeps, failure });
  const people = found?.result ?? [];
  const [chosen, setChosen] = useState<FamilyCodeMember>();
  // A pick from an earlier search is stale.
  const picked = people.find((person) => person === chosen);
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={title}
      height={height}
      takesTyping
      header={
        <SearchField
          autoFocus
          placeholder={prompt}
          keyboardType="number-pad"
          maxLength={FAMILY_CODE_LENGTH}
          {...field}
        />
      }
      footer={
        people.length > 0 && (
          <PrimaryButton
            title={button.title}
            disabled={!picked || button.busy}
            busy={button.busy}
            onPress={() => picked && button.onPress(picked)}
          />
        )
      }
    >
      <SheetScroll>
        {people.length > 0 && (
          <Section title={`Family code ${found!.search.text}`}>
            {people.map((person, index) => (
              <RadioButtonUpdate
                key={index}
                member={person}
                family={people}
                chosen={person === picked}
                onPress={setChosen}
              />
            ))}
          </Section>
        )}
        {found && unchanged && people.length === 0 && <EmptyText />}
      </SheetScroll>
    </Sheet>
  );
}
