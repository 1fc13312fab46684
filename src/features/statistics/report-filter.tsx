import type { ReactNode } from 'react';

import { daysAgo } from '@/common/dates';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import type { Scope } from '@/shared-views/areas/trail-to';
import { EffortDays } from '@/shared-views/efforts/effort-days';
import { ChoiceField, rowsFrom } from '@/ui/forms/choice';
import { DateTimePicker } from '@/ui/forms/date-field';
import { TextInput } from '@/ui/forms/text-input';

import { useAccessibleRoles } from './queries';
import { FIRST_DYNAMICS_DAY, type Filter, type FilterField, type Report } from './records';
import { roleTypes, toggled, toggledRoleType } from './role-types';

type Props = {
  report: Report<object> | undefined;
  grant: AreaScope;
  at: Scope;
  filter: {
    area: Area;
    draft: Filter;
    edit: (picks: Partial<Filter>) => void;
    panel: { onSubmit: () => void };
  };
};

type FieldProps = Pick<Props['filter'], 'draft' | 'edit' | 'panel'>;

/** The fields that narrow a report. */
export function ReportFilter({ report, grant, at, filter }: Props) {
  const { area, draft, edit, panel } = filter;
  if (!report?.filter) return null;
  const { withoutArea, pin, fields } = report.filter;

  function pick(picked: Area) {
    // Whom the user looked for in a district isn't looked for in the next one.
    const person = area.district && !picked.district && { userName: '', email: '' };
    edit({ area: picked, ...person });
  }

  return (
    <>
      {!withoutArea && (
        <AreaFields
          area={area}
          onChange={pick}
          grant={grant}
          along="only"
          pin={pin}
          stateOnly={report.endsAtState}
          texts={pin === 'typed' ? { ...texts, pin: 'PIN code*' } : texts}
        />
      )}
      {fields?.(at, area).map((name) => {
        const Field = fieldsByName[name];
        return <Field key={name} draft={draft} edit={edit} panel={panel} />;
      })}
    </>
  );
}

const texts = {
  state: 'Select State',
  noState: 'Select State',
  district: 'Select District',
  noDistrict: '(Select a district)',
  pin: 'Select Pincode',
  noPin: 'Select Pincode',
};

const LeaderboardDays = ({ draft, edit }: FieldProps) => (
  <EffortDays days={draft} onChange={edit} last={daysAgo(0)} />
);

type DaysProps = {
  start?: string | null;
  end?: string | null;
  earliest?: string | null;
  onStart: (day: string | null) => void;
  onEnd: (day: string | null) => void;
};

/** A start that can't come after its end, both not later than today. */
function Days({ start, end, earliest, onStart, onEnd }: DaysProps) {
  const today = daysAgo(0);
  return (
    <>
      <DateTimePicker
        label="Start Date"
        placeholder="Choose start date"
        value={start}
        onChange={onStart}
        minimumDate={earliest}
        maximumDate={end || today}
      />
      <DateTimePicker
        label="End Date"
        placeholder="Choose end date"
        value={end}
        onChange={onEnd}
        minimumDate={start}
        maximumDate={today}
      />
    </>
  );
}

const ReachDays = ({ draft: { start, end }, edit }: FieldProps) => (
  <Days
    start={start}
    end={end}
    onStart={(day) => edit({ start: day ?? '' })}
    onEnd={(day) => edit({ end: day ?? '' })}
  />
);

function DynamicsDays({ draft: { since, until }, edit }: FieldProps) {
  const { refreshDate } = useSession();
  const earliest = configValue(refreshDate, FIRST_DYNAMICS_DAY);
  return (
    <Days
      start={since}
      end={until}
      earliest={earliest ? String(earliest) : null}
      onStart={(day) => edit({ since: day })}
      onEnd={(day) => edit({ until: day })}
    />
  );
}

const RoleTypes = ({ draft: { roleTypes: chosen }, edit }: FieldProps) => (
  <ChoiceField
    label="Select Roles"
    title="Select Roles"
    prompt="Select Roles"
    rows={roleTypes}
    several
    value={chosen.join(', ')}
    isChosen={(type) => chosen.includes(type)}
    onChoose={(type) => edit({ roleTypes: toggledRoleType(chosen, type) })}
    onClear={() => edit({ roleTypes: [] })}
  />
);

function Roles({ draft: { roles: chosen }, edit }: FieldProps) {
  return (
    <ChoiceField
      label="Select Role Type"
      title="Select Role Type"
      prompt="Add Role Type"
      {...rowsFrom(useAccessibleRoles())}
      several
      value={chosen.join(', ').toUpperCase()}
      isChosen={(role) => chosen.includes(role)}
      onChoose={(role) => edit({ roles: toggled(chosen, role) })}
      onClear={() => edit({ roles: [] })}
    />
  );
}

const Person = ({ draft: { userName, email }, edit, panel }: FieldProps) => (
  <>
    <TextInput
      label="User Name"
      placeholder="Enter user name"
      value={userName}
      onChangeText={(typed) => edit({ userName: typed })}
      onSubmitEditing={panel.onSubmit}
      returnKeyType="search"
    />
    <TextInput
      label="Email"
      placeholder="Enter email"
      keyboardType="email-address"
      autoCapitalize="none"
      value={email}
      onChangeText={(typed) => edit({ email: typed })}
      onSubmitEditing={panel.onSubmit}
      returnKeyType="search"
    />
  </>
);

const fieldsByName: Record<FilterField, (props: FieldProps) => ReactNode> = {
  leaderboardDays: LeaderboardDays,
  reachDays: ReachDays,
  roleTypes: RoleTypes,
  dynamicsDays: DynamicsDays,
  person: Person,
  roles: Roles,
};
