import { Chosen } from '@/ui/forms/chosen';

import { workers, type WorkerListItem } from './lists';
import { PeoplePicker } from './people-picker';

type Props = {
  chosen: WorkerListItem[];
  onChange: (workers: WorkerListItem[]) => void;
  /** The name that is being typed, for which the form has a `workerRule`. */
  text: string;
  onChangeText: (text: string) => void;
  error?: string;
  /** With a label, the chosen workers stand below the field; without one, above it. */
  label?: string;
  placeholder: string;
  searchPlaceholder: string;
  emptyText?: string;
  /** Tells the user that a worker is already chosen. Returns false to leave the sheet open. */
  onDuplicate: (worker: WorkerListItem) => boolean | void;
};

/** The workers who took part in something. */
export function WorkersField({ chosen, onChange, onDuplicate, ...picker }: Props) {
  function add(worker: WorkerListItem) {
    const { ritwikCode: code } = worker;
    if (!code) return false;
    const isDuplicate = chosen.some(({ ritwikCode }) => ritwikCode === code);
    picker.onChangeText('');
    if (isDuplicate && onDuplicate(worker) === false) return false;
    if (!isDuplicate) onChange([...chosen, worker]);
  }

  /** A stored record may name a worker twice, or one without a code. */
  function remove(worker: WorkerListItem) {
    const { ritwikCode: code } = worker;
    onChange(chosen.filter((other) => other !== worker && !(code && other.ritwikCode === code)));
  }

  const list = chosen.map((worker, index) => (
    <Chosen
      key={`${index} ${worker.ritwikCode}`}
      // Without a label, a comma leads on to the field below.
      title={`${worker.fullName} (${worker.workerType ?? ''})${picker.label ? '' : ','}`}
      name={worker.fullName}
      onRemove={() => remove(worker)}
    />
  ));

  return (
    <>
      {!picker.label && list}
      <PeoplePicker people={workers} {...picker} onPick={add} />
      {picker.label && list}
    </>
  );
}
