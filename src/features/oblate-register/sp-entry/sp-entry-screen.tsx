import { removeKeysFromObject } from '@/common/form';
import { resetAndNavigate, type ScreenProps } from '@/common/navigation';
import { PermissionsMapper } from '@/common/permission-names';
import { useSession } from '@/session/context';
import { AddressBlock } from '@/shared-views/address/address-block';
import { pickAddress, toFormFields } from '@/shared-views/address/records';
import { DocumentField } from '@/shared-views/documents/document-field';
import { takePosition } from '@/shared-views/reach/use-location-gate';

import { EntryScreen } from '../entry/entry-screen';
import { NameFields } from '../entry/fields';
import { FormSection } from '../entry/form-section';
import { IdentitySection, type IdentityTexts } from '../entry/identity-section';
import { hasPicture, permanentAddress } from '../entry/records';
import { useEntry } from '../entry/use-entry';
import { useSendEntry } from '../entry/use-send-entry';
import { filedSPs, registerSP } from '../queries';
import { MemberSection } from './member-section';
import { PersonalSection } from './personal-section';
import { freshSPEntry, isLocked, rulesFor, type SPEntryRecord } from './records';

const texts: IdentityTexts = {
  section: 'Govt. ids & signature',
  note: 'Only .jpg, .jpeg & .png file is allowed.',
  type: 'Govt. Id type*',
  noType: 'Select Govt. Id type*',
  number: 'Govt. id number*',
  numberPrompt: 'number*',
  frontPage: "Govt. Id's front page",
  backPage: "Govt. Id's back page",
  sign: 'Tap to signature',
  pledge: 'Show Swastayani pledge',
};

const settings = {
  types: PermissionsMapper.SP_ENTRY_ALLOWED_ID_TYPES,
  pledge: PermissionsMapper.SP_LANGUAGES,
};

/** Registers the swastayani of members, either in their presence or from paper forms. */
export function SPEntry({ route }: ScreenProps<'spOnline'>) {
  const { mode } = route.params;
  const { attributesDetails } = useSession();
  const entry = useEntry<SPEntryRecord>({ fresh: freshSPEntry });
  const { form } = entry;
  const { data, errors } = form.state;
  const locked = isLocked(data);
  const register = useSendEntry({
    kind: 'SP',
    turn: entry.turn,
    send: (record: SPEntryRecord) => registerSP(mode, record),
    ...filedSPs,
  });

  /** Nothing is sent without a position. If none was found at the start, it is read now. */
  async function send({ lat, long, ...record }: SPEntryRecord) {
    const position = lat && long ? { lat, long } : await takePosition('Could not get location');
    const body =
      mode === 'online'
        ? record
        : removeKeysFromObject(record, [
            'govIdFrontPage',
            'govIdBackPage',
            'govIdType',
            'govIdNum',
          ]);
    const { message } = await register({ ...body, ...position });
    return { message };
  }

  return (
    <EntryScreen
      entry={entry}
      title={`SP Entry (${mode})`}
      onBack={() => resetAndNavigate('myOblate')}
      rules={rulesFor(mode, attributesDetails)}
      ready={mode === 'offline' || (hasPicture(data.workerSign) && hasPicture(data.devoteeSign))}
      refusal="Some information is missing or incorrect. Please review and try again."
      send={send}
      whereabouts="You can now check your swastayani patra history from work history 'SP Entries' tab"
    >
      <MemberSection form={form} mode={mode} onClear={entry.clear} />
      <FormSection title="Ritwik and Devotee">
        <NameFields form={form} readOnly={locked} />
      </FormSection>
      <FormSection title="Devotee's Address">
        <AddressBlock
          kind="Permanent"
          address={pickAddress(data, permanentAddress)}
          errors={pickAddress(errors, permanentAddress)}
          onChange={(changes) => form.setFields(toFormFields(permanentAddress, changes))}
          required
          anyPlace
          clearedFirst={['district']}
          invalidCharacters="cleaned"
          texts={{ line: 'Complete Address', noState: 'Select state' }}
          locked={locked}
          placesLocked={false}
        />
      </FormSection>
      <PersonalSection form={form} mode={mode} />
      {mode === 'online' ? (
        <IdentitySection form={form} texts={texts} settings={settings} />
      ) : (
        <FormSection title="Upload Photos">
          <DocumentField
            // The key drops a photo of the former member's page that is still being processed.
            key={`${data.memCode} ${data.familyCode}`}
            label="Swastayani Patra Font Page*"
            title="Swastayani Patra Front Page"
            value={data.spFrontPage}
            onChange={(page) => form.setField('spFrontPage', page)}
            error={errors.spFrontPage}
          />
        </FormSection>
      )}
    </EntryScreen>
  );
}
