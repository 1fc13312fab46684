import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';

import { cancelOnSignOut } from '@/api/cancel-on-sign-out';
import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import { useThemeColors } from '@/common/theme';
import { RecordCard } from '@/shared-views/cards/record-card';
import {
  activeShare,
  shareReportCard,
  type ReportCardRecord,
} from '@/shared-views/exports/report-card';
import { ritwiks } from '@/shared-views/people/lists';
import { PeoplePicker } from '@/shared-views/people/people-picker';
import { PrimaryButton } from '@/ui/buttons';
import { EmptyText } from '@/ui/empty-text';
import { Row, rowsFrom } from '@/ui/forms/choice';
import { FormPage } from '@/ui/forms/form-page';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { Retry } from '@/ui/retry';
import { SkeletonLoader } from '@/ui/skeleton';
import { PrimaryText } from '@/ui/text';

import { fetchCertificate, fetchOblationReport, useLanguages, type Language } from './queries';

/** How many of the members whom a worker has initiated are active, to read and to print. */
export function OblationRepoScreen() {
  const { titleText, secondaryText } = useThemeColors();
  const [name, setName] = useState('');
  const [code, setCode] = useState<string | null>(null);
  const [reports, setReports] = useState<ReportCardRecord[]>([]);
  const [printed, setPrinted] = useState<ReportCardRecord | null>(null);
  const check = useLookup(fetchOblationReport, setReports);

  /** A change of the name clears the figures: they are those of the worker who was picked. */
  function choose(text: string, picked: string | null = null) {
    check.drop();
    setName(text);
    setCode(picked);
    setReports([]);
  }

  return (
    <FormPage>
      <View>
        <PrimaryText role="heading" style={[styles.title, { color: titleText }]}>
          Wokers’ oblation report
        </PrimaryText>
        <PrimaryText style={{ color: secondaryText }}>
          Check any worker’s oblation status
        </PrimaryText>
      </View>
      <PeoplePicker
        people={ritwiks}
        label="Worker name"
        placeholder="Type at least 3 character"
        searchPlaceholder="Search ritwik name"
        autoFocus
        text={name}
        onChangeText={(text) => choose(text)}
        onPick={({ wfn, rc }) => {
          choose(rc ? wfn : '', rc);
          return Boolean(rc);
        }}
      />
      <PrimaryButton
        title="Check"
        busy={check.busy}
        disabled={!code || reports.length > 0}
        onPress={() => {
          Keyboard.dismiss();
          if (code) check.run(code);
        }}
      />
      {check.busy ? (
        <SkeletonLoader type="card" cards={1} />
      ) : (
        reports.map((report) => (
          <RecordCard
            key={report.RitwikCode}
            empty="--"
            rows={[
              { label: 'Worker name :', value: report.RitwikName },
              { label: 'Worker code :', value: report.RitwikCode },
              { label: 'Total Dikshya :', value: report.TotalDiksha, figure: true },
              { label: 'Total Active :', value: report.TotalActive, figure: true },
              { label: 'Total Inactive :', value: report.TotalInctive, figure: true },
              { label: 'Active percentage :', value: activeShare(report), figure: true },
            ]}
            actions={[{ title: 'Print', onPress: () => setPrinted(report) }]}
          />
        ))
      )}
      {!check.busy && !reports.length && <EmptyText>Search by any worker name</EmptyText>}
      <LanguageSheet report={printed} onClose={() => setPrinted(null)} />
    </FormPage>
  );
}

type SheetProps = { report: ReportCardRecord | null; onClose: () => void };

/** Prints the report card with a certificate in the chosen language. */
function LanguageSheet({ report, onClose }: SheetProps) {
  const { rows, failure, onOpen } = rowsFrom(useLanguages(report !== null));
  const { run, busy } = useAction(
    async (card: ReportCardRecord, language: Language) => ({
      card,
      text: await cancelOnSignOut(() => fetchCertificate(language)),
    }),
    {
      onSuccess({ card, text }) {
        onClose();
        // It rejects only after a sign-out.
        shareReportCard(card, text).catch(() => {});
      },
    },
  );
  return (
    <Sheet open={report !== null} onClose={onClose} title="Select a language" height="70%">
      <SheetScroll>
        {!rows || busy ? <SkeletonLoader type="wishlist" cards={3} /> : null}
        {!busy &&
          rows?.map((language) => (
            <Row
              key={language.langCode}
              asWritten
              title={language.langName}
              onPress={() => report && run(report, language)}
            />
          ))}
        {failure && <Retry failure={failure} onPress={() => onOpen?.()} />}
        {rows?.length === 0 && !failure && <EmptyText />}
      </SheetScroll>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  title: { fontFamily: 'Recoleta-Medium', fontSize: 20 },
});
