import { fireEvent, render, screen } from '@testing-library/react-native';

import { useForm } from '@/common/form';
import { useNotice } from '@/common/notice';
import { requestCameraPermission } from '@/platform/permissions';
import { pickImage } from '@/platform/pick-image';
import { scanPage } from '@/platform/scanner';
import type { UploadFile } from '@/platform/upload-file';
import { OnePageForm } from '@/ui/forms/one-page-form';
import { Notice } from '@/ui/layers/notice';
import { OverlayHost } from '@/ui/layers/overlay';

import { pressBack, wait } from '../../../tests/screen';
import { DocumentField } from './document-field';

jest.mock('@/platform/scanner', () => ({ scanPage: jest.fn() }));
jest.mock('@/platform/pick-image', () => ({ pickImage: jest.fn() }));
jest.mock('@/platform/permissions', () => ({ requestCameraPermission: jest.fn() }));

async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await wait();
}

function Form(props: Partial<Parameters<typeof DocumentField>[0]>) {
  const form = useForm<{ page: UploadFile | null }>({ page: null });
  return (
    <>
      <OnePageForm form={form} busy={false} onSubmit={send}>
        <DocumentField
          title="ITR"
          value={form.state.data.page}
          onChange={(file) => form.setField('page', file)}
          {...props}
        />
      </OnePageForm>
      <Notice />
      <OverlayHost />
    </>
  );
}

const page: UploadFile = { uri: 'file:///cache/0.jpg', name: 'ITR.jpg', type: 'image/jpg' };
const take = jest.fn();
const retake = jest.fn();
const send = jest.fn();

beforeEach(() => {
  useNotice.setState({ open: false });
  jest.mocked(requestCameraPermission).mockResolvedValue(true);
  jest.mocked(scanPage).mockResolvedValue('file:///cache/1.jpg');
  jest.mocked(pickImage).mockResolvedValue('file:///cache/2.png');
});

test.each([
  [
    'without the camera',
    () => jest.mocked(requestCameraPermission).mockResolvedValue(false),
    'Please enable camera permission in settings for the app to Login',
  ],
  [
    'after leaving the scanner',
    () => jest.mocked(scanPage).mockResolvedValue(null),
    'Document scan was not completed',
  ],
  [
    'when the scanner fails',
    () => jest.mocked(scanPage).mockRejectedValue(new Error('document scan error')),
    'Could not scan the document. Please try again.',
  ],
  [
    'for a picture that the service does not take',
    () => jest.mocked(scanPage).mockResolvedValue('file:///cache/1.heic'),
    'Could not scan the document. Please try again.',
  ],
  ['for a page that its form refuses', () => {}, 'Serial number not in red color.'],
])('%s the document is not added, and the user is told why', async (_, play, text) => {
  play();
  render(<Form check={async () => 'Serial number not in red color.'} />);
  await press('Upload ITR');
  expect(screen.getByText(text)).toBeOnTheScreen();
  expect(screen.getByRole('button', { name: 'Upload ITR' })).toBeEnabled();
  expect(screen.getByRole('button', { name: 'Submit' })).toBeEnabled();
});

test('a form is not sent until a photo from the gallery has arrived, even if that takes a minute', async () => {
  let arrive = (_uri: string) => {};
  jest.mocked(pickImage).mockReturnValue(new Promise((resolve) => (arrive = resolve)));
  render(<Form gallery />);
  await press('Upload ITR');
  await press('Gallery');
  await wait(60_000);
  await press('Submit');
  expect(send).not.toHaveBeenCalled();
  arrive('file:///cache/2.png');
  await wait();
  await press('Submit');
  expect(send).toHaveBeenCalledWith({
    page: expect.objectContaining({ uri: 'file:///cache/2.png' }),
  });
});

test('a page chosen from the gallery opens over the screen until back is pressed', async () => {
  render(<Form gallery />);
  await press('Upload ITR');
  await press('Gallery');
  await press('View ITR');
  expect(screen.getByRole('button', { name: 'Close' })).toBeVisible();
  pressBack();
  await wait();
  expect(screen.queryByRole('button', { name: 'Close' })).toBeNull();
  expect(screen.getByRole('button', { name: 'Retake' })).toBeVisible();
});

test('a change to the form while the camera is open is kept when the photo arrives', async () => {
  let form = { name: '', page: null as UploadFile | null };
  const draw = (drawn: typeof form) => (
    <DocumentField
      title="ITR"
      value={drawn.page}
      onChange={(page) => (form = { ...drawn, page })}
    />
  );
  let taken = (_uri: string) => {};
  jest.mocked(scanPage).mockReturnValue(new Promise((resolve) => (taken = resolve)));
  const { rerender } = render(draw(form));
  await press('Upload ITR');
  form = { ...form, name: 'Asha' };
  rerender(draw(form));
  taken('file:///cache/1.jpg');
  await wait();
  expect(form).toEqual({ name: 'Asha', page: expect.objectContaining({ type: 'image/jpg' }) });
});

test('a document pressed while the scanner is opening for another one is not scanned', async () => {
  let allow = (_granted: boolean) => {};
  jest
    .mocked(requestCameraPermission)
    .mockReturnValueOnce(new Promise((resolve) => (allow = resolve)));
  render(
    <>
      <DocumentField title="PAN" value={null} onChange={take} />
      <DocumentField title="ITR" value={page} onChange={retake} />
      <Notice />
      <OverlayHost />
    </>,
  );
  await press('Upload PAN');
  await press('Retake');
  allow(true);
  await wait();
  expect(retake).not.toHaveBeenCalled();
  expect(take).toHaveBeenLastCalledWith(expect.objectContaining({ uri: 'file:///cache/1.jpg' }));
  expect(screen.queryByText('Scan cancelled')).toBeNull();
  await press('Retake');
  expect(retake).toHaveBeenLastCalledWith(expect.objectContaining({ uri: 'file:///cache/1.jpg' }));
});

test('a scanner that never answers holds up no other document for long', async () => {
  jest.mocked(scanPage).mockReturnValueOnce(new Promise(() => {}));
  render(
    <>
      <DocumentField title="PAN" value={null} onChange={take} />
      <DocumentField title="ITR" value={page} onChange={retake} />
    </>,
  );
  await press('Upload PAN');
  await wait(60_000);
  await press('Retake');
  expect(retake).toHaveBeenLastCalledWith(expect.objectContaining({ uri: 'file:///cache/1.jpg' }));
});
