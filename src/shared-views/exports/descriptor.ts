/** The heading of each column by its field, in order. A column set to undefined is left out. */
export type Columns<Row> = { readonly [Field in keyof NoInfer<Row>]?: string };

/** What each user did, entry by entry. */
export type GroupedReport<Entry extends object = object> = readonly {
  userName?: string | null;
  emailId?: string | null;
  entries?: readonly Entry[] | null;
}[];

/** A report as a screen hands it over: a flat table of rows, or entries grouped by user. */
export type ExportDescriptor<Row extends object = Record<string, unknown>> = {
  title: string;
  /** A grouped report also has a column of users, which is always added as the first one. */
  columns: Columns<Row>;
  /** Names the file in place of the title. */
  fileName?: string;
  /** The file's name ends with the day of the export unless this is set. */
  undated?: boolean;
} & (
  | {
      rows: readonly Row[];
      /**
       * Breaks the PDF's table into pages of this many rows, each with title, headings and
       * "Page 1 of 3". Without it the table runs on.
       */
      rowsPerPage?: number;
      /** CSS for a PDF's table that looks different from the usual one. */
      styles?: string;
      groups?: undefined;
    }
  | {
      groups: GroupedReport<Row>;
      rows?: undefined;
      rowsPerPage?: undefined;
      styles?: undefined;
    }
);

/** Field and heading of each column that isn't left out. */
export const columnList = <Row extends object>(columns: Columns<Row>) =>
  Object.entries(columns).filter(([, heading]) => heading !== undefined) as [keyof Row, string][];
