import type { RoleArea } from '../records';
import { areaText, badgesOf, missingIn, type ManagedUser } from './records';

const user: ManagedUser = { id: 1, first_name: 'Asha', last_name: 'Sen' };

test('badges stand for the levels at which a user has areas, known or not', () => {
  const counts = { sa_role_count: 2, da_role_count: '0', pr_role_count: '1', xy_role_count: 3 };
  expect(badgesOf({ ...user, ...counts, fw_role_count: null })).toEqual([
    { label: 'SA', count: 2, level: 'STATE LEVEL' },
    { label: 'PR', count: 1, level: 'PR/SPR WORKER' },
    { label: 'XY', count: 3, level: 'UNKNOWN LEVEL' },
  ]);
});

const state = 'ASSAM';
const whole = { state, district: 'KAMRUP' };
const both = 'Please select both state and district';

test.each([
  ['STATE LEVEL', {}, 'Please select a state'],
  ['STATE LEVEL', { state }, undefined],
  ['PR/SPR WORKER', whole, 'Please select worker type'],
  ['PR/SPR WORKER', { state, workerType: 'Prati Ritwik' }, both],
  ['FIELD LEVEL', { state }, both],
  ['FIELD LEVEL', whole, undefined],
  ['REPORT LEVEL', {}, undefined],
  ['SPECIAL LEVEL', {}, undefined],
  ['A LEVEL OF TOMORROW', {}, undefined],
])('at %s an area %j lacks: %s', (level, area, missing) => {
  expect(missingIn(area, level)).toBe(missing);
});

test.each([
  ['WEST BENGAL', 'NORTH 24 PARGANAS', 'North 24 Parganas, WB'],
  ['WEST BENGAL', null, 'WB'],
  [null, 'null', 'INDIA'],
])('the area %s, %s in short: %s', (durlm_state, durlm_district, text) => {
  const area = { durlm_country: 'INDIA', durlm_state, durlm_district } as RoleArea;
  expect(areaText(area)).toBe(text);
});
