import { useReducer } from 'react';

import { validate, type FormErrors, type Rule } from './rules';

export type FormState<Data> = {
  data: Data;
  errors: FormErrors<Data>;
  /** The fields that differ from `initial`. */
  dirty: Partial<Record<keyof Data, boolean>>;
  /** What the form started with and returns to. */
  initial: Data;
  /** Groups of fields that were set in one call, such as a PIN code and its district. */
  together: Record<string, (keyof Data)[]>;
};

/**
 * Fields to change, or an updater function. Where responses race, use the function: it gets the
 * latest data, not that of a stale closure.
 */
type Changes<Data> = Partial<Data> | ((data: Data) => Partial<Data>);

/** Fields that belong together, such as a PIN code and its district. */
type Groups<Data> = readonly (readonly (keyof Data)[])[];

type FormAction<Data> =
  | { type: 'SET_FIELD'; field: keyof Data; value: Data[keyof Data] }
  | { type: 'SET_FIELDS'; fields: Changes<Data> }
  | { type: 'SET_ERRORS'; errors: FormErrors<Data> }
  | { type: 'RESET' }
  | { type: 'REPLACE_INITIAL'; data: Data }
  | { type: 'FOLLOW'; record: Data; groups: Groups<Data> };

const startWith = <Data extends object>(data: Data): FormState<Data> => ({
  data,
  errors: {},
  dirty: {},
  initial: { ...data },
  together: {},
});

function withFields<Data extends object>(
  state: FormState<Data>,
  fields: Partial<Data>,
  rules: readonly Rule<Data>[],
): FormState<Data> {
  const data = { ...state.data, ...fields };
  const messages = validate(data, rules, state.initial);
  const errors = { ...state.errors };
  const dirty = { ...state.dirty };
  const names = Object.keys(fields) as (keyof Data)[];
  for (const field of names) {
    errors[field] = messages[field] ?? '';
    dirty[field] = !deepEqual(data[field], state.initial[field]);
  }
  const together = names.length > 1 ? { [names.join()]: names } : {};
  return { ...state, data, errors, dirty, together: { ...state.together, ...together } };
}

/**
 * Applies a newer record, but keeps the user's edits. Fields that belong to an edited one are kept,
 * too: the newer district wouldn't match the PIN code that was typed.
 */
function follow<Data extends object>(
  state: FormState<Data>,
  record: Data,
  groups: Groups<Data>,
): FormState<Data> {
  // Nothing new: the messages stay, and so does the blank that the user has just typed.
  if (deepEqual(record, state.initial)) return state;
  const typed = toSend(state);
  const differs = (field: keyof Data) => !deepEqual(typed[field], record[field]);
  const kept = new Set(
    (Object.keys(record) as (keyof Data)[]).filter((field) => state.dirty[field] && differs(field)),
  );
  for (let before = 0; before < kept.size;) {
    before = kept.size;
    for (const group of [...groups, ...Object.values(state.together)]) {
      if (group.some((field) => kept.has(field))) group.forEach((field) => kept.add(field));
    }
  }
  const isKept = (field: keyof Data) => kept.has(field);
  return {
    ...state,
    data: { ...record, ...pick(state.data, isKept) },
    errors: pick(state.errors, isKept),
    dirty: Object.fromEntries(
      [...kept].map((field) => [field, differs(field)]),
    ) as typeof state.dirty,
    initial: record,
  };
}

function reduce<Data extends object>(
  state: FormState<Data>,
  action: FormAction<Data>,
  rules: readonly Rule<Data>[],
): FormState<Data> {
  switch (action.type) {
    case 'SET_FIELD':
      return withFields(state, { [action.field]: action.value } as Partial<Data>, rules);
    case 'SET_FIELDS':
      return withFields(
        state,
        typeof action.fields === 'function' ? action.fields(state.data) : action.fields,
        rules,
      );
    case 'SET_ERRORS':
      return { ...state, errors: action.errors };
    case 'RESET':
      return startWith(state.initial);
    case 'REPLACE_INITIAL':
      return startWith(action.data);
    case 'FOLLOW':
      return follow(state, action.record, action.groups);
    default:
      return state;
  }
}

/**
 * The state of one form, shared by all its steps. `rules` validate a field at each change; rules
 * that apply only when the user moves on go to `check`. The functions that only set something are
 * stable: they may be dependencies of an effect, and cause no re-render.
 */
export function useForm<Data extends object>(initialData: Data, rules: readonly Rule<Data>[] = []) {
  const [state, dispatch] = useReducer(
    (current: FormState<Data>, action: FormAction<Data>) => reduce(current, action, rules),
    initialData,
    startWith,
  );

  const setField = <Field extends keyof Data>(field: Field, value: Data[Field]) =>
    dispatch({ type: 'SET_FIELD', field, value });
  const setFields = (fields: Changes<Data>) => dispatch({ type: 'SET_FIELDS', fields });
  const setInitialData = (data: Data) => dispatch({ type: 'REPLACE_INITIAL', data });
  const resetToInitial = () => dispatch({ type: 'RESET' });
  /** Fills in what an earlier screen sent: fields that differ from the record count as edits. */
  const restore = (data: Data) => {
    for (const field of Object.keys(data) as (keyof Data)[]) setField(field, data[field]);
  };
  /**
   * For a record that was loaded again or stored: untouched fields take its values, edits stay.
   * Fields that were set in one call stay together anyway; name others in `groups`.
   */
  const followRecord = (record: Data, groups: Groups<Data> = []) =>
    dispatch({ type: 'FOLLOW', record, groups });

  const validateAll = () => {
    const errors = validate(state.data, rules, state.initial);
    dispatch({ type: 'SET_ERRORS', errors });
    return errors;
  };

  /** Validates by these rules and shows the messages; true when there are none. */
  const check = (ofStep: readonly Rule<Data>[]) => {
    const errors = validate(state.data, ofStep, state.initial);
    const passes = Object.keys(errors).length === 0;
    if (!passes) dispatch({ type: 'SET_ERRORS', errors });
    return passes;
  };

  /** What to send: the whole record, or only the changed fields. */
  const getPayload = (onlyDirty = false): Partial<Data> =>
    onlyDirty ? pick(toSend(state), (field) => state.dirty[field]) : toSend(state);

  /** Validates first. Null when a field is invalid. */
  const handleSubmit = (onlyDirty = false) =>
    Object.keys(validateAll()).length > 0 ? null : getPayload(onlyDirty);

  return {
    state,
    changed: Object.values(state.dirty).includes(true),
    dispatch,
    setField,
    setFields,
    setInitialData,
    resetToInitial,
    restore,
    followRecord,
    validateAll,
    check,
    getPayload,
    handleSubmit,
  };
}

export type Form<Data extends object> = ReturnType<typeof useForm<Data>>;

/**
 * The record as it is sent. Edited texts are trimmed: keyboards put a blank after each word that
 * they complete, and "DAS " isn't found as "DAS". Untouched fields stay as they are stored.
 */
export const toSend = <Data extends object>({ data, dirty }: FormState<Data>) =>
  Object.fromEntries(
    Object.entries(data).map(([field, value]) => [
      field,
      dirty[field as keyof Data] && typeof value === 'string' ? value.trim() : value,
    ]),
  ) as Data;

function pick<Data extends object>(data: Data, keep: (field: keyof Data) => unknown) {
  const fields = Object.entries(data).filter(([field]) => keep(field as keyof Data));
  return Object.fromEntries(fields) as Partial<Data>;
}

/** The record without the fields that only the screen needs. */
export const removeKeysFromObject = <Data extends object, Field extends keyof Data>(
  record: Data,
  keys: readonly Field[],
) => pick(record, (field) => !keys.includes(field as Field)) as Omit<Data, Field>;

const saysNothing = (value: unknown) => !value || (Array.isArray(value) && !value.length);

/**
 * Puts a form over a stored record that it didn't start from: empty fields keep their stored value.
 * The fields of a group go together, such as a PIN code and its district.
 */
export function fillIn<Data extends object>(stored: Data, form: Data, groups: Groups<Data>) {
  const isGiven = (field: keyof Data) =>
    (groups.find((group) => group.includes(field)) ?? [field]).some(
      (one) => !saysNothing(form[one]),
    );
  return { ...stored, ...pick(form, isGiven) };
}

/** The record without its empty fields: absent and null values, and empty texts. A 0 stays. */
export const compactObject = <Data extends object>(record: Data) =>
  pick(record, (field) => record[field] !== '' && record[field] != null);

/** The service wants every field, an empty one as an empty text. */
export const filterOutNullValues = <Data extends object>(record: Data) =>
  Object.fromEntries(Object.entries(record).map(([field, value]) => [field, value ?? ''])) as {
    [Field in keyof Data]: NonNullable<Data[Field]> | '';
  };

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

/** Equal in content. Null, undefined and an empty text differ from each other. */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isObject(a) || !isObject(b)) return false;
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime();
  const members = Object.keys(a);
  return (
    members.length === Object.keys(b).length &&
    members.every((name) => name in b && deepEqual(a[name], b[name]))
  );
}
