import { formatDate } from '../../src/common/dates';
import type { Operations } from '../operation';
import type { PhilPerson } from '../records';
import { fileCorrection } from '../shared/corrections';
import { familyOf, findMember, masked, membersWith, personOf, sealed } from '../shared/members';

const choiceOf = (person: PhilPerson) => ({
  mem_key: person.code,
  mem_name: person.name,
  mem_surname: person.surname,
  mem_family_code: person.familyCode,
  mem_last_transaction_date: formatDate(person.lastOffering) ?? '0',
  enc_mem_key: sealed(person.code),
  enc_last_transaction_date: sealed(person.lastOffering),
});

export const memberUpdateOperations: Operations = {
  'GET v1/verifyMembers/:fc': ({ store, path }) => ({
    data: familyOf(store, path.fc).map(choiceOf),
  }),
  'POST v2/membersSearch': ({ store, body }) => ({
    data: membersWith(store, body.memberKey).map((member) => ({
      ...member,
      contactNumber: masked(member.contactNumber),
      memberShipDate: formatDate(member.memberShipDate),
      phlMemberCode: member.memCode,
    })),
  }),
  'GET v1/specificMember/:memberKey': ({ store, path }) => {
    const member = findMember(store, path.memberKey);
    const person = personOf(store, member);
    const seals = person && {
      encryptedMemCode: sealed(person.code),
      encryptedLastIshtabhrityDate: sealed(person.lastOffering),
    };
    return { data: { ...member, ...seals } };
  },
  'PATCH v1/members/:memberCode': ({ store, user, path, body }) => {
    fileCorrection(store, user, findMember(store, path.memberCode), {
      ...body,
      permanentAddressLine2: body.permanentLandmark,
      presentAddressLine2: body.presentLandmark,
    });
    return { message: 'Member details updated successfully' };
  },
};
