import { useState } from 'react';

import { showSuccess } from '@/api/show-success';
import { useAction } from '@/api/use-action';
import { goBack, navigate, type ScreenProps } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { joinNames } from '@/common/text';
import { showError } from '@/common/toast';
import { useIsScreenFocused } from '@/common/use-is-screen-focused';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { useSession } from '@/session/context';
import { AddressPair } from '@/shared-views/address/address-pair';
import { INDIA } from '@/shared-views/address/countries';
import { AppImages } from '@/ui/icons/images';

import { EntryScreen } from '../entry/entry-screen';
import { memoByFields, NameFields } from '../entry/fields';
import { FormSection } from '../entry/form-section';
import { IdentitySection, type IdentityTexts } from '../entry/identity-section';
import { hasPicture, permanentAddress } from '../entry/records';
import { useEntry } from '../entry/use-entry';
import { useSendEntry } from '../entry/use-send-entry';
import {
  filedOblates,
  filedPapers,
  registerOblate,
  registerPaperForm,
  sendPages,
} from '../queries';
import { kxPage, PaperSection } from './paper-section';
import { PersonalSection } from './personal-section';
import {
  makeInitialFormData,
  presentAddress,
  rulesFor,
  type Draft,
  type KXEntryRecord,
} from './records';

const texts: IdentityTexts = {
  section: 'Govt. IDs & Signature',
  note: 'Only .jpg, .jpeg & .png files are allowed.',
  type: 'Govt. ID type*',
  noType: 'Select Govt. ID type',
  number: 'Govt. ID number*',
  numberPrompt: 'number',
  frontPage: 'Govt. ID front page*',
  backPage: 'Govt. ID back page*',
  sign: 'Tap to sign',
  pledge: 'Show diksha pledge',
};

const settings = {
  types: PermissionsMapper.KX_ALLOWED_ID_TYPES,
  pledge: PermissionsMapper.KX_LANGUAGES,
};

const block = { line: 'Complete Address', noState: 'Select state' };
const addressTexts = { permanent: block, present: block };

const Addresses = memoByFields(
  [...Object.values(permanentAddress), ...Object.values(presentAddress)],
  AddressPair<KXEntryRecord>,
);

function tellSerial({ SLNo, devoteeFirstName, devoteeLastName }: Draft) {
  const name = joinNames(devoteeFirstName, devoteeLastName);
  showSuccess(`The form of ${name} has serial number ${SLNo}, and waits in your drafts`);
}

/**
 * Registers new initiates, either in their presence or from paper forms. A paper form first gets a
 * serial number, which the worker writes on it; then its pages are photographed.
 */
export function KXEntry({ route }: ScreenProps<'addOblate'>) {
  const { mode, draftId } = route.params;
  const { attributesDetails } = useSession();
  const [isDraft, setIsDraft] = useState(draftId !== undefined);
  const entry = useEntry<KXEntryRecord>({
    fresh: () => makeInitialFormData(mode),
    start: draftId,
    onNoPosition: () => showError('Could not get location'),
  });
  const { form } = entry;
  const { data } = form.state;
  const { SLNo } = data;
  // Keep the form open: the worker still has to write the new number on the paper.
  useKeepMounted(Boolean(SLNo) && !isDraft, false);
  const inFront = useIsScreenFocused();

  const registerPaper = useSendEntry({
    kind: 'paper',
    turn: entry.turn,
    send: registerPaperForm,
    ...filedPapers,
    enabled: mode === 'offline' && !isDraft,
  });
  const { run: generateSLNo, busy } = useAction(registerPaper, {
    onSuccess: (filed) => {
      form.followRecord(filed);
      if (!inFront) tellSerial(filed);
    },
    onSuccessAfterUnmount: tellSerial,
  });

  const register = useSendEntry({
    kind: 'KX',
    turn: entry.turn,
    send: registerOblate,
    ...filedOblates,
    enabled: mode === 'online',
  });
  function send(record: KXEntryRecord) {
    if (!SLNo) return register(record);
    // The service wants both countries each time; a draft without one shows India.
    const permCountry = record.permCountry || INDIA.country;
    const presCountry = record.presCountry || INDIA.country;
    const changes = { ...form.getPayload(true), permCountry, presCountry };
    const name = joinNames(record.devoteeFirstName, record.devoteeLastName);
    return sendPages({ SLNo, name, changes });
  }

  return (
    <EntryScreen
      entry={entry}
      title={`KX Entry (${mode})`}
      icons={
        mode === 'offline'
          ? [
              {
                label: 'Drafts',
                path: AppImages.HistoryPath,
                onPress: () => navigate('draftOblate'),
              },
            ]
          : []
      }
      onBack={() => goBack()}
      rules={rulesFor(mode, attributesDetails)}
      ready={
        mode === 'online'
          ? hasPicture(data.workerSign) && hasPicture(data.devoteeSign)
          : hasPicture(data.kxFrontPage) && hasPicture(data.kxBackPage)
      }
      submitTitle={SLNo ? 'Upload Image' : 'Submit'}
      submitLabel={SLNo ? 'Upload image' : 'Submit form'}
      clearLabel="Clear form"
      send={send}
      onSent={() => setIsDraft(false)}
      busy={busy}
      onClear={
        isDraft
          ? () => showError('Draft data cannot be cleared. You can edit it instead.')
          : undefined
      }
      whereabouts="You can now track reach-list under 'Add Oblates' tab"
    >
      <FormSection title="Devotee">
        <NameFields form={form} />
      </FormSection>
      <FormSection title="Address Information">
        <Addresses
          form={form}
          permanent={permanentAddress}
          present={presentAddress}
          required
          anyPlace
          invalidCharacters="cleaned"
          heading="Permanent Address*"
          texts={addressTexts}
        />
      </FormSection>
      <PersonalSection form={form} mode={mode} />
      {mode === 'online' ? (
        <IdentitySection
          form={form}
          texts={texts}
          settings={settings}
          pages={kxPage}
          pledgeStartsOver
        />
      ) : (
        <PaperSection form={form} generateSLNo={generateSLNo} busy={busy} />
      )}
    </EntryScreen>
  );
}
