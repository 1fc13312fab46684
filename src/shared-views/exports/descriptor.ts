/** The heading of each column by the field it shows, in order. One set to undefined is left out. */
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
  /** Without the column of a grouped report's users, which comes first by itself. */
  columns: Columns<Row>;
  /** Names the file in place of the title. */
  fileName?: string;
  /** The file's name ends with the day of the export unless this is set. */
  undated?: boolean;
} & (
  | {
      rows: readonly Row[];
      /**
       * Breaks the PDF's table into pages of so many rows, each with title, headings and "Page 1 of 3".
       * Without it the table runs on.
       */
      rowsPerPage?: number;
      /** CSS for a PDF's table that looks otherwise than the usual one. */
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

/** Field and heading of each column that has one. */
export const columnList = <Row extends object>(columns: Columns<Row>) =>
  Object.entries(columns).filter(([, heading]) => heading !== undefined) as [keyof Row, string][];
