import { useQuery } from '@tanstack/react-query';

import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { Chosen } from '@/ui/forms/chosen';

import { categoriesQuery } from '../queries';
import type { FeedbackCategory, VisitedMember } from '../records';

type Props = {
  member: VisitedMember;
  chosen: FeedbackCategory[];
  onChange: (categories: FeedbackCategory[]) => void;
  error?: string;
};

/** What the worker has found on a visit: one or more of the service's categories. */
export function CategoriesField({ member, chosen, onChange, error }: Props) {
  const area = {
    state: member.state_name ?? undefined,
    district: member.district_name ?? undefined,
  };
  const categories = useQuery({ ...categoriesQuery(area), enabled: false });
  const isSame = (one: FeedbackCategory) => (other: FeedbackCategory) =>
    Number(one.feedbackCd) === Number(other.feedbackCd);
  const without = (category: FeedbackCategory) =>
    chosen.filter((other) => !isSame(category)(other));

  return (
    <>
      <ChoiceField
        label="Feedback category*"
        title="Select category"
        prompt={chosen.length ? 'Add more feedback category' : 'Add feedback category'}
        {...rowsFrom<FeedbackCategory>(categories)}
        text={({ feedbackMsg }) => feedbackMsg}
        asWritten
        multiple
        value={null}
        isChosen={(row) => chosen.some(isSame(row))}
        onChoose={(row) => onChange(chosen.some(isSame(row)) ? without(row) : [...chosen, row])}
        error={error}
      />
      {chosen.map((category) => (
        <Chosen
          key={category.feedbackCd}
          title={category.feedbackMsg}
          onRemove={() => onChange(without(category))}
        />
      ))}
    </>
  );
}
