import type { ExportDescriptor } from '@/shared-views/exports/descriptor';
import { useExport } from '@/shared-views/exports/use-export';

/** An export's columns and title, without its rows. */
export type Paper<Row extends object> = Pick<
  ExportDescriptor<Row>,
  'title' | 'columns' | 'fileName' | 'undated'
> & { styles?: string };

/** Exports the rows loaded so far as a PDF. `print` is undefined without a `paper`. */
export function usePdfExport<Row extends object>(rows: Row[], paper: Paper<Row> | undefined) {
  const { startExport, layers } = useExport(['pdf']);

  const print = () =>
    startExport?.(() => {
      if (!paper || !rows.length) throw new Error('No data available to export');
      return { ...paper, rows };
    });

  return { print: paper && print, layers };
}
