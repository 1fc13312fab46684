import { Refusal, type Operations } from '../operation';
import type { PhilPerson } from '../records';
import { findPerson } from '../shared/members';
import type { Store } from '../store';

type Proof = Pick<PhilPerson, 'panNo' | 'adharNo' | 'panPhoto' | 'adharPhoto'>;

/** Saves what was sent. The rest of the proof stays as it is. */
function keepProof(store: Store, memberCode: string, proof: Proof) {
  const person = findPerson(store, memberCode);
  if (!person) throw new Refusal('No member has this code', 404);
  for (const [field, value] of Object.entries(proof)) {
    if (value !== undefined) Object.assign(person, { [field]: value });
  }
  person.hasDocumentImage ||= Boolean(proof.panPhoto || proof.adharPhoto);
}

export const documentOperations: Operations = {
  'POST v1/upload/member/doc': ({ store, body }) => {
    keepProof(store, body.philMemCode, {
      panNo: body.memPanNo,
      adharNo: body.memAadharNo,
      panPhoto: body.memPanImage,
      adharPhoto: body.memAadharImage,
    });
    return { message: 'Document uploaded successfully' };
  },
  'PUT v1/member/doc/update': ({ store, body }) => {
    keepProof(store, body.memCode, {
      panNo: body.memPanNo,
      adharNo: body.memAadharNo,
      panPhoto: body.memPanImg,
      adharPhoto: body.memAadharImg,
    });
    return { message: 'Document updated successfully' };
  },
};
