import { useState } from 'react';

import { useAction } from '@/api/use-action';
import { PermissionsMapper } from '@/common/permission-names';
import { ButtonOpacity, PrimaryButton } from '@/ui/buttons';
import { Dialog } from '@/ui/layers/dialog';
import { PremiumLoader } from '@/ui/layers/full-screen-loader';

import type { ExportDescriptor } from './descriptor';
import { exportReport } from './export-report';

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
type Job = (format: Format) => Promise<void>;

/**
 * Exports what a screen shows, behind a loader: draw `layers` in the screen, and give the print icon
 * `offer`, which is absent for users without a format. It asks first where both are open. What
 * `make` fails with is told to the user, be it that there is nothing to export; a file that can't be
 * written is told by `failure`, or by its format.
 */
export function useExport(open: readonly Format[], failure?: string) {
  const [asking, setAsking] = useState(false);
  const [job, setJob] = useState<{ start: Job; format?: Format }>();
  const { run, busy } = useAction((start: Job, format: Format) => start(format));

  function offer<Row extends object>(make: () => Report<Row> | Promise<Report<Row>>) {
    const start: Job = async (format) => {
      const report = await make();
      await exportReport(report, format).catch(() => {
        throw new Error(failure ?? `Failed to export ${formats[format].name}`);
      });
    };
    if (open.length === 1) return void run(start, open[0]);
    setJob({ start });
    setAsking(true);
  }

  const layers = (
    <>
      <Dialog
        open={asking}
        onClose={() => setAsking(false)}
        onClosed={() => {
          if (job?.format) run(job.start, job.format);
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
      <PremiumLoader open={busy} title="Fetching" />
    </>
  );
  return { offer: open.length > 0 ? offer : undefined, layers };
}
