import { Refusal, type Operations } from '../operation';
import {
  addressRules,
  foreignPlaces,
  foreignPostCodes,
  lookUpPin,
  pinsOf,
  places,
} from '../places';

const rows = <Name extends string>(name: Name, values: (string | null)[]) =>
  values.map((value) => ({ [name]: value }));

const found = (lookup: object | null | undefined) => {
  if (!lookup) throw new Refusal('Invalid pincode', 404);
  return { message: 'Pincode details', data: lookup };
};

export const placeOperations: Operations = {
  'GET v1/address/attribute': () => ({ data: addressRules }),
  // The real service has places without a name.
  'GET v1/print/states': () => ({ data: rows('stateName', [...Object.keys(places), null]) }),
  'GET v1/print/districts/:stateName': ({ path: { stateName } }) => {
    const names = Object.keys(places[stateName] ?? {});
    // The real service sends some lists as plain names.
    return { data: stateName === 'WEST BENGAL' ? names : rows('district_name', names) };
  },
  'GET v1/common/print/pincodes/:state/:dist': ({ path }) => ({
    data: pinsOf(path.state, path.dist).map((pincode) => ({ pincode, stateName: path.state })),
  }),
  'GET v1/common/pincodes/:pincode': ({ path }) => {
    const lookup = lookUpPin(path.pincode);
    const districts = Object.values(lookup ?? {}).flatMap((state) => Object.keys(state));
    return found(lookup && { states: Object.keys(lookup), districts });
  },
  // An unknown code is no failure here: the answer is without data.
  'GET v2/common/pincodes/:pincode': ({ path }) => ({
    message: 'Pincode details',
    data: lookUpPin(path.pincode),
  }),
  'GET v1/foreign/states': ({ query }) => ({
    data: rows('stateName', Object.keys(foreignPlaces[query.country] ?? {})),
  }),
  'GET v1/foreign/districts': ({ query }) => ({
    data: rows('district_name', foreignPlaces[query.country]?.[query.state] ?? []),
  }),
  'GET v1/foreign/postal/details': ({ query }) => found(foreignPostCodes[query.postCode]),
};
