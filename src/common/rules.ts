/** A message for each field; an empty text or none means that the field is fine. */
export type FormErrors<Data> = Partial<Record<keyof Data, string>>;

/** One requirement for a field. Of a field's rules, the first that fails gives the message. */
export type Rule<Data> = {
  [Field in keyof Data]-?: {
    field: Field;
    /** Whether the rule applies. Without `when` it always does. */
    when?: (data: Data) => boolean;
    /** True for a value that is fine. `initial` is what the form started with. */
    test: (value: Data[Field], data: Data, initial: Partial<Data>) => boolean;
    message: string;
  };
}[keyof Data];

/** The messages of a record by field, in the order of the rules; none for a field that is fine. */
export function validate<Data extends object>(
  data: Data,
  rules: readonly Rule<Data>[],
  initial: Partial<Data> = {},
) {
  const errors: FormErrors<Data> = {};
  for (const { field, when, test, message } of rules) {
    if (errors[field] || when?.(data) === false) continue;
    const passes = test as (value: unknown, data: Data, initial: Partial<Data>) => boolean;
    if (!passes(data[field], data, initial)) errors[field] = message;
  }
  return errors;
}

/** Whether a value holds more than blanks. */
export const isFilled = (value: unknown) => String(value ?? '').trim() !== '';
