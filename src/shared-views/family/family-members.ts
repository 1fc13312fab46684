import { dataOf, messageOf, rowsOf, type Answer } from '@/api/answers';
import { getAPI } from '@/api/client';
import { URLS } from '@/api/urls';
import { FAMILY_CODE_LENGTH } from '@/common/input';
import { withoutZeros } from '@/common/numbers';
import { joinNames } from '@/common/text';
import type { FamilyCodeMember } from '@/session/records';

/**
 * The persons whom the offering records list under a family code, and the service's message. Each
 * has his own whole code, if known: the user may have searched for half a code.
 */
export async function askFamily(familyCode: string, signal: AbortSignal) {
  const answer = await getAPI<Answer<unknown>>(URLS.verifyFCUpdate, {
    path: { fc: familyCode },
    signal,
  });
  const asked = familyCode.length === FAMILY_CODE_LENGTH ? familyCode : undefined;
  const members = rowsOf<FamilyCodeMember>(dataOf(answer)).map((member) => ({
    ...member,
    mem_family_code: member.mem_family_code || asked,
  }));
  return { members, message: messageOf(answer) };
}

/** Only the persons; none if nobody has the code. */
export const fetchFamilyCodeMembers = async (familyCode: string, signal: AbortSignal) =>
  (await askFamily(familyCode, signal)).members;

/** A person's name and surname, as far as the offering records have them. */
export const nameOf = ({ mem_name, mem_surname }: FamilyCodeMember) =>
  joinNames(mem_name, mem_surname);

const readAs = (person: FamilyCodeMember) =>
  `${nameOf(person)} ${withoutZeros(person).mem_last_transaction_date ?? ''}`.toUpperCase();

/** The member code, if someone else in the family has the same name and last offering. */
export const codeAmong = (person: FamilyCodeMember, family: FamilyCodeMember[]) =>
  family.some((other) => other !== person && readAs(other) === readAs(person))
    ? `Member code: ${person.mem_key}`
    : undefined;
