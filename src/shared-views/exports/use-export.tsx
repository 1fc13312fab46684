import { useState } from 'react';

import { sessionCheck } from '@/api/cancel-on-sign-out';
import { PermissionsMapper } from '@/common/permission-names';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { Dialog } from '@/ui/layers/dialog';
import { PremiumLoader } from '@/ui/layers/full-screen-loader';

import type { ExportDescriptor } from './descriptor';
import { exportReport } from './export-report';
import { useMakeFile } from './use-make-file';

type Format = Parameters<typeof exportReport>[1];

const formats: Record<Format, { name: string; title: string; right: string }> = {
  pdf: { name: 'PDF', title: 'Export as PDF', right: PermissionsMapper.CAN_PRINT_DATUM },
  xlsx: { name: 'EXCEL', title: 'Export as Excel', right: PermissionsMapper.CAN_EXPORT_TO_EXCEL },
};

const all = Object.keys(formats) as Format[];

/** The formats in which a user with these rights may take data out of the app. */
export const formatsFor = (rights: readonly string[]) =>
  all.filter((format) => rights.includes(formats[format].right));

type Report<Row extends object> = ExportDescriptor<Row>;
/** Loads the data, and returns the function that writes the file. */
type Job = (signal: AbortSignal) => Promise<(format: Format) => Promise<void>>;

/**
 * Exports what a screen shows, behind a loader: draw `layers` in the screen, and give the print
 * icon `startExport`. It is undefined for users without a format, and asks for the format if there
 * are two. The user sees the message of an error that `make` throws, also when there is nothing to
 * export; `failure` is the text for a file that can't be written. The user can cancel while `make`
 * is loading: pass its `signal` on to the requests. `onMade` runs once the file was made.
 */
export function useExport(open: readonly Format[], failure?: string) {
  const [asking, setAsking] = useState(false);
  const [job, setJob] = useState<{ read: Job; format?: Format }>();
  const { run, busy, cancel } = useMakeFile(
    ({ read }: { read: Job; format: Format }, signal) => read(signal),
    (make, { format }) =>
      make(format).catch(() => {
        throw new Error(failure ?? `Failed to export ${formats[format].name}`);
      }),
  );

  function startExport<Row extends object>(
    make: (signal: AbortSignal) => Report<Row> | Promise<Report<Row>>,
    onMade?: () => void,
  ) {
    const check = sessionCheck();
    const read: Job = async (signal) => {
      check();
      const report = await make(signal);
      return async (format) => {
        if (await exportReport(report, format)) onMade?.();
      };
    };
    if (open.length === 1) return void run({ read, format: open[0] });
    setJob({ read });
    setAsking(true);
  }

  const layers = (
    <>
      <Dialog
        open={asking}
        onClose={() => setAsking(false)}
        onClosed={() => {
          if (job?.format) run({ read: job.read, format: job.format });
        }}
        title="Do you want to export the displayed data ?"
        backdropCloses={false}
      >
        {open.map((format) => (
          <PrimaryButton
            key={format}
            title={formats[format].title}
            onPress={() => {
              setJob((asked) => asked && { ...asked, format });
              setAsking(false);
            }}
          />
        ))}
        <ButtonOpacity label="No, cancel" onPress={() => setAsking(false)} />
      </Dialog>
      <PremiumLoader open={busy} title="Fetching" onCancel={cancel} />
    </>
  );
  return { startExport: open.length > 0 ? startExport : undefined, layers };
}
