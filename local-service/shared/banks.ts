import { allDistricts, pinsOf } from '../places';

const names: Record<string, string> = {
  GNGB: 'GANGA BANK',
  PDMB: 'PADMA GRAMIN BANK',
  SNRB: 'SONAR BANK',
};

/** Each bank has a branch for every PIN code; they are numbered from 1. */
const branchPlaces = allDistricts.flatMap(({ state, district }) =>
  pinsOf(state, district).map((pin) => ({ state, district, pin })),
);

export const branches = Object.entries(names).flatMap(([code, bankName]) =>
  branchPlaces.map((place, index) => ({
    ...place,
    bankName,
    branchName: `${place.district} ${place.pin}`,
    ifsc: `${code}0${String(index + 1).padStart(6, '0')}`,
  })),
);

export type Branch = (typeof branches)[number];

export const findBranch = (ifsc: string) => branches.find((branch) => branch.ifsc === ifsc);
