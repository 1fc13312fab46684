/** A day such as "2024-03-05", or any other date. */
type Day = Date | string;

export type DateFieldProps = {
  label: string;
  value: Day | null | undefined;
  /** Gets the chosen day as "2024-03-05", or null for a cleared one. */
  onChange: (day: string | null) => void;
  placeholder?: string;
  minimumDate?: Day | null;
  maximumDate?: Day | null;
  error?: string | null;
};
