import { useState } from 'react';

import { useAction } from '@/api/use-action';
import { useLookup } from '@/api/use-lookup';
import { useForm, type Form } from '@/common/form';
import { ungrouped } from '@/common/input';
import { validate } from '@/common/rules';
import { showError } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { CardRows } from '@/shared-views/cards/card-rows';
import { CameraPermissionPrompt } from '@/shared-views/documents/camera-permission-prompt';
import { DocumentField } from '@/shared-views/documents/document-field';
import { SecondaryInput } from '@/ui/forms/field';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { TextInput } from '@/ui/forms/text-input';
import { useBlockSubmit } from '@/ui/forms/use-block-submit';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { SuccessSheet } from '@/ui/layers/success';

import { useAccount } from './accounts';
import { findBranch, saveBankDetails } from './queries';
import {
  bankRules,
  IFSC_LENGTH,
  isSaved,
  noBankDetails,
  type BankDetails,
  type BankDetailsForm,
} from './records';

type Props = {
  open: boolean;
  onClose: () => void;
  /** The account into which money is paid. Without one, the worker enters it here. */
  details: BankDetails | undefined;
  onSaved: (details: BankDetails) => void;
};

type Field = keyof BankDetailsForm;

/** The bank account of a worker: given once, then only shown. */
export function BankSheet({ open, onClose, details, onSaved }: Props) {
  /** The touched fields. Only these are validated while typing. */
  const [visited, setVisited] = useState<Field[]>([]);
  const form = useForm(
    noBankDetails,
    bankRules.filter(({ field }) => visited.includes(field)),
  );
  const [success, setSuccess] = useState<'no' | 'next' | 'now'>('no');
  const account = useAccount();
  const { run: save, busy } = useAction(saveBankDetails, {
    onSuccess: (saved, { form: typed }) => {
      onSaved(saved);
      if (!isSaved(saved, typed)) return showError('Another bank account is saved already');
      // The user may have closed the sheet while the write was in flight.
      setSuccess(open ? 'next' : 'now');
      onClose();
    },
  });

  useKeepMounted(!details && form.changed);

  /** The IFSC code for which the service has found no bank. */
  const [unknownCode, setUnknownCode] = useState<string>();
  const branch = useLookup(findBranch, (found, code) => {
    setUnknownCode(found ? undefined : code);
    form.setFields({
      bankName: found?.bankName ?? '',
      bankBranchName: found?.branchName ?? '',
    });
  });

  return (
    <>
      <Sheet
        open={open}
        onClose={onClose}
        onCross={() => {
          form.dispatch({ type: 'SET_ERRORS', errors: {} });
          onClose();
        }}
        onClosed={() => setSuccess((state) => (state === 'next' ? 'now' : state))}
        title={details ? 'View Bank Details' : 'Add Bank Details'}
        height="92%"
        drag={false}
      >
        {details ? (
          <SheetScroll>
            <CardRows
              stacked
              empty="---"
              rows={[
                { label: 'Account Holder*', value: details.accHolderName },
                { label: 'Account Number*', value: details.masked_account },
                { label: 'IFSC Code*', value: details.ifscCode },
                { label: 'Bank Name', value: details.bankName },
              ]}
            />
          </SheetScroll>
        ) : (
          <OnePageForm
            form={form}
            rules={bankRules}
            onSubmit={(typed) => save({ account, form: typed })}
            busy={busy}
          >
            <Fields
              form={form}
              branch={branch}
              unknownCode={unknownCode}
              onVisited={(field) => setVisited([...visited, field])}
            />
          </OnePageForm>
        )}
      </Sheet>
      <SuccessSheet
        open={success === 'now'}
        onClose={() => setSuccess('no')}
        title="Bank details added successfully!"
        button={{ title: 'Done', onPress: () => setSuccess('no') }}
      />
    </>
  );
}

type FieldProps = {
  form: Form<BankDetailsForm>;
  branch: Pick<ReturnType<typeof useLookup<string, unknown>>, 'run' | 'drop' | 'busy'>;
  unknownCode: string | undefined;
  onVisited: (field: Field) => void;
};

function Fields({ form, branch, unknownCode, onVisited }: FieldProps) {
  const { data, errors } = form.state;
  const { bankIfscCode: code } = data;
  useBlockSubmit(branch.busy);

  /** Resets the bank's name, which is stale for another code. */
  function changeCode(bankIfscCode: string) {
    form.setFields({ bankIfscCode, bankName: '', bankBranchName: '' });
    if (bankIfscCode.length === IFSC_LENGTH) branch.run(bankIfscCode);
    else branch.drop();
  }

  const isUnknown = code === unknownCode;
  const canRetry = code.length === IFSC_LENGTH && !data.bankName;
  const again = { name: 'refresh', type: 'Ionicons', label: 'Look up IFSC Code again' } as const;

  const input = (field: 'accountHolderName' | 'bankAccountNumber' | 'bankIfscCode') => ({
    value: data[field],
    error: errors[field],
    onChangeText: (text: string) => form.setField(field, text),
    onLeave: () => {
      onVisited(field);
      const message = validate(data, bankRules)[field];
      form.dispatch({ type: 'SET_ERRORS', errors: { ...errors, [field]: message } });
    },
  });

  return (
    <>
      <TextInput
        label="Account Holder*"
        placeholder="Enter Acc. Holder Name"
        autoCapitalize="none"
        multiline
        blurOnSubmit
        {...input('accountHolderName')}
      />
      <TextInput
        label="Account Number*"
        placeholder="Enter Acc. Number"
        keyboardType="number-pad"
        maxLength={18}
        {...input('bankAccountNumber')}
      />
      <TextInput
        label="IFSC Code*"
        placeholder="Enter IFSC Code"
        autoCapitalize="none"
        autoCorrect={false}
        maxLength={IFSC_LENGTH}
        clean={(typed) => ungrouped(typed).toUpperCase()}
        busy={branch.busy}
        icon={canRetry ? { ...again, onPress: () => branch.run(code) } : undefined}
        {...input('bankIfscCode')}
        error={errors.bankIfscCode || (isUnknown ? 'No bank has this code' : null)}
        onChangeText={changeCode}
      />
      <SecondaryInput
        fixed
        label="Bank Name"
        value={data.bankName}
        prompt="---"
        error={isUnknown ? null : errors.bankName}
      />
      <SecondaryInput
        fixed
        label="Branch Name"
        value={data.bankBranchName}
        prompt="---"
        error={isUnknown ? null : errors.bankBranchName}
      />
      <CameraPermissionPrompt />
      <DocumentField
        label="Upload Document"
        title="Passbook Front Page"
        value={data.bankDoc}
        onChange={(picture) => form.setField('bankDoc', picture)}
        error={errors.bankDoc}
      />
    </>
  );
}
