import { fireEvent, render, screen } from '@testing-library/react-native';
import { File } from 'expo-file-system';

import { URLS } from '@/api/urls';
import { scanPage } from '@/platform/scanner';
import { OverlayHost } from '@/ui/layers/overlay';

import { wait } from '../../../tests/screen';
import { playService, sealed } from '../../../tests/service';
import type { FamilyUpdateStatus } from '../members/records';
import { IdentityComponent } from './identity-form';

jest.mock('@/platform/scanner', () => ({ scanPage: jest.fn(async () => 'file:///cache/1.JPG') }));
jest.mock('@/platform/permissions', () => require('@/platform/permissions.web'));

// React Native's own `FormData`, which takes files by URI.
globalThis.FormData = require('react-native/Libraries/Network/FormData').default;

const button = (name: string) => screen.getByRole('button', { name });

async function press(name: string) {
  fireEvent.press(button(name));
  await wait();
}

function typeNumber(kind: string, number: string) {
  const input = screen.getByLabelText(`Enter ${kind}`);
  fireEvent.changeText(input, number);
  fireEvent(input, 'blur');
}

const bimal = { mk: '110000', mc: '5001', fc: '5000', st: 'ODISHA', contactNo: 'XX12', efc: 'E' };

function show(member: FamilyUpdateStatus, status = 200) {
  const requests = playService(() => sealed({ message: 'Told by the service' }, status));
  const onSaved = jest.fn();
  const onClose = jest.fn();
  render(
    <>
      <IdentityComponent member={member} onSaved={onSaved} onClose={onClose} />
      <OverlayHost />
    </>,
  );
  const sent = () =>
    requests.map(({ method, url, body }) => ({
      request: `${method} ${url}`,
      parts: Object.fromEntries((body as unknown as { _parts: [string, unknown][] })._parts),
    }));
  return { sent, onSaved, onClose };
}

beforeEach(() => {
  const photo = new File('file:///cache/1.JPG');
  photo.create({ intermediates: true, overwrite: true });
});

test('a first proof of identity is sent with all its data and its photo', async () => {
  const { sent, onSaved, onClose } = show(bimal);
  expect(button('Save')).toBeDisabled();
  await press('Select type');
  await press('PAN CARD');
  typeNumber('PAN CARD', 'abcpd1234k');
  expect(screen.getByText('Invalid PAN CARD number')).toBeVisible();
  expect(button('Save')).toBeDisabled();
  typeNumber('PAN CARD', 'ABCPD 1234 K');
  fireEvent.changeText(screen.getByLabelText('Name'), 'Bimal Das');
  await press('Upload Govt. Id Front Page');
  await press('Save');

  const photo = {
    uri: 'file:///cache/1.JPG',
    name: expect.stringMatching(/^govt_id_front_page_\d+\.jpg$/),
    type: 'image/jpg',
  };
  expect(sent()).toEqual([
    {
      request: `POST ${URLS.uploadIdentity}`,
      parts: {
        memKey: '110000',
        philMemCode: '5001',
        philFamilyCode: '5000',
        memPanNo: 'ABCPD1234K',
        memAadharNo: '',
        memStateName: 'ODISHA',
        memContactNo: 'XX12',
        efc: 'E',
        docType: 'PAN CARD',
        idNumber: '',
        memGovName: 'Bimal Das',
        memPanImage: photo,
      },
    },
  ]);
  expect(onSaved).toHaveBeenCalledWith(expect.objectContaining({ memPanImage: photo }));
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('a correction sends the numbers on file, and no photo that was cleared', async () => {
  const onFile = { docSubmitted: true, panSubmitted: true, adharSubmitted: true };
  const numbers = { panNo: 'ABCPD1234K', adharNo: '123412341234' };
  const { sent } = show({ ...bimal, ...onFile, ...numbers });
  await press('Upload Govt. Id Front Page');
  await press('Clear');
  await press('Update');
  expect(sent()).toEqual([
    {
      request: `PUT ${URLS.updateIdentity}`,
      parts: { memCode: '5001', memPanNo: 'ABCPD1234K', memAadharNo: '123412341234' },
    },
  ]);
});

test('a refused proof stays in the form', async () => {
  const { onSaved, onClose } = show({ ...bimal, adharNo: '123412341234' }, 400);
  await press('Save');
  expect(screen.getByLabelText('Enter AADHAAR CARD').props.value).toBe('123412341234');
  expect(onSaved).not.toHaveBeenCalled();
  expect(onClose).not.toHaveBeenCalled();
});

test.each([
  ['forgets the number that was never filed', {}, ''],
  ['keeps the number that the service holds', { adharSubmitted: true }, '123412341234'],
])('another kind of proof %s', async (_, member, memAadharNo) => {
  const { sent } = show({ ...bimal, adharNo: '123412341234', ...member });
  await press('AADHAAR CARD');
  await press('PAN CARD');
  typeNumber('PAN CARD', 'ABCPD1234K');
  await press('Save');
  expect(sent()[0].parts).toMatchObject({ memPanNo: 'ABCPD1234K', memAadharNo });
});

test('a photo is dropped when its retake is cancelled', async () => {
  const { sent } = show({ ...bimal, panNo: 'ABCPD1234K' });
  await press('Upload Govt. Id Front Page');
  jest.mocked(scanPage).mockResolvedValueOnce(null);
  await press('Retake');
  await press('Save');
  expect(sent()[0].parts).not.toHaveProperty('memPanImage');
});

test('a proof can’t be saved until its photo is ready', async () => {
  let arrive = (_uri: string) => {};
  jest.mocked(scanPage).mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)));
  const { sent } = show({ ...bimal, panNo: 'ABCPD1234K' });
  await press('Upload Govt. Id Front Page');
  expect(button('Save')).toBeDisabled();
  arrive('file:///cache/1.JPG');
  await wait();
  await press('Save');
  expect(sent()[0].parts).toHaveProperty('memPanImage');
});
