import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { daysAgo } from '@/common/dates';
import { configValue } from '@/session/config-values';
import { useSession } from '@/session/context';
import type { AreaScope } from '@/session/permissions';
import { AreaFields } from '@/shared-views/areas/area-fields';
import type { Area } from '@/shared-views/areas/records';
import type { Scope } from '@/shared-views/areas/trail-to';
import { EffortDays } from '@/shared-views/efforts/effort-days';
import { PrimaryButton } from '@/ui/buttons';
import { ChoiceField, ChoiceSheet, rowsFrom } from '@/ui/forms/choice';
import { Chosen } from '@/ui/forms/chosen';
import { DateTimePicker } from '@/ui/forms/date-field';
import { FieldLabel } from '@/ui/forms/field';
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

export function ReportFilter({ report, grant, at, filter }: Props) {
  const { area, draft, edit, panel } = filter;
  if (!report?.filter) return null;
  const { withoutArea, pin, fields, hasShortTexts } = report.filter;
  const isShort = hasShortTexts?.(grant.hasAllStates);

  function pick(picked: Area) {
    // The fields for a person belong to a district, so they are emptied when none is picked.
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
          defaultDistrict="only"
          pin={isShort && pin === 'picked' && !area.district ? undefined : pin}
          stateOnly={report.endsAtState}
          texts={{ ...texts, ...(isShort && shortTexts), ...(pin === 'typed' && typedPin) }}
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
  districtFirst: 'Select Pincode',
  searchPin: 'Search Pincode',
};

const shortTexts = { state: 'Select state', noState: 'Select', district: 'District' };
const typedPin = { pin: 'PIN code*' };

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

/** Two days, neither later than today. The start can't come after the end. */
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
    multiple
    value={chosen.join(', ')}
    isChosen={(type) => chosen.includes(type)}
    onChoose={(type) => edit({ roleTypes: toggledRoleType(chosen, type) })}
    onClear={() => edit({ roleTypes: [] })}
  />
);

function Roles({ draft: { roles: chosen }, edit }: FieldProps) {
  const roles = rowsFrom(useAccessibleRoles());
  const [open, setOpen] = useState(false);
  const toggle = (role: string) => edit({ roles: toggled(chosen, role) });

  function show() {
    roles.onOpen();
    setOpen(true);
  }

  return (
    <View>
      <FieldLabel>Select Role Type</FieldLabel>
      <View style={styles.roles}>
        {chosen.map((role) => (
          <Chosen key={role} title={role.toUpperCase()} onRemove={() => toggle(role)} />
        ))}
        <PrimaryButton
          outlined
          title={chosen.length ? '+ Add more Role Type' : '+ Add Role Type'}
          onPress={show}
        />
      </View>
      <ChoiceSheet
        title="Select Role Type"
        {...roles}
        multiple
        isChosen={(role) => chosen.includes(role)}
        onChoose={toggle}
        open={open}
        onClose={() => setOpen(false)}
      />
    </View>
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

const styles = StyleSheet.create({ roles: { gap: 8 } });
