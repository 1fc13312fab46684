import { formatDate } from '../../src/common/dates';
import { areaOf, isSeenBy, type Area } from '../areas';
import { daysAgo } from '../days';
import { pageOf } from '../lists';
import { Refusal, type Call, type Operations } from '../operation';
import type { PhilPerson, SentFile } from '../records';
import { familyOf, findPerson, masked, philNameOf } from '../shared/members';
import {
  matches,
  philWishlistItems,
  philWishlists,
  type PhilWishlist,
} from '../shared/phil-records';
import { userName } from '../shared/staff';
import { defineRecords, type Store } from '../store';
import type { Level } from '../users';

const nameOf = (store: Store, { title, owner }: PhilWishlist) =>
  `${title}, ${userName(store, owner)}`;

/** The phil records of the area that are on a wishlist, each with the wishlist's id. */
function listedIn({ store, user }: Call, area: Area) {
  const isSeen = isSeenBy(user, area);
  return philWishlistItems(store).flatMap(({ wishlistId, code }) => {
    const person = findPerson(store, code);
    return person && isSeen(person) ? [{ wishlistId, person }] : [];
  });
}

const wishlists: Operations = {
  'GET v1/phil/user-wishlists': (call) => {
    const { pinCode } = call.query;
    const listed = new Set(listedIn(call, { pin: pinCode }).map(({ wishlistId }) => wishlistId));
    return {
      data: philWishlists(call.store)
        .filter(({ id }) => listed.has(id))
        .map((list) => ({ wishlist_id: list.id, wishlist_name: nameOf(call.store, list) })),
    };
  },
  'GET v1/phil/wishlistItems': (call) => {
    const { store, query } = call;
    const members = matches(store);
    const listed = listedIn(call, areaOf(query)).filter(
      ({ wishlistId }) => !query.wishlistId || wishlistId === Number(query.wishlistId),
    );
    return {
      data: pageOf(listed, query.pageNo, 20).map(({ wishlistId, person }) => {
        const member = members.get(person.code);
        const list = philWishlists(store).find(({ id }) => id === wishlistId);
        return {
          memberCode: person.code,
          serialNo: member ? String(member.memberKey) : null,
          wishListName: list && nameOf(store, list),
          mNm: philNameOf(person),
          rNm: member?.ritwikName,
          addr: person.address,
          fc: person.familyCode,
          pan: person.panNo,
          adhar: person.adharNo,
        };
      }),
    };
  },
};

const families: Operations = {
  'GET v1/members/contact/fc/details': ({ store, user, query }) => {
    const byCode = new Map<string, PhilPerson[]>();
    for (const person of store.philPersons.filter(isSeenBy(user, areaOf(query)))) {
      byCode.set(person.familyCode, [...(byCode.get(person.familyCode) ?? []), person]);
    }
    return {
      data: pageOf([...byCode], query.pageNo, query.pageSize).map(([familyCode, persons]) => ({
        familyCode,
        totalActiveMembers: persons.filter(({ lastOffering }) => lastOffering).length,
        contactNumber: persons
          .filter(({ contactNumber }) => contactNumber)
          .map(({ code, contactNumber }) => ({ memkey: code, contactNo: masked(contactNumber) })),
      })),
    };
  },
  'GET v1/members/contact': ({ store, user, query }) => {
    const person = findPerson(store, query.memkey);
    if (query.agreedTnc !== 'true') throw new Refusal('Please accept the terms first');
    if (!person || !isSeenBy(user, areaOf(query))(person)) {
      throw new Refusal('You may not see contact numbers in this district');
    }
    return { data: [{ contactNo: person.contactNumber }] };
  },
};

type Step = { code: number; text: string; remark: string; slot?: 'M' | 'E' };

const approved: Step = {
  code: 91,
  text: 'District committee has approved',
  remark: 'All papers are in order',
};
const sentBack: Step = {
  code: 94,
  text: 'State committee has asked for changes',
  remark: 'Report of June is missing',
};

/** How far the renewal of a panja has come, by the level of its worker. */
const renewals: Record<Level, Step[]> = {
  su: [
    approved,
    sentBack,
    { code: 93, text: 'State committee has approved', remark: 'The report has come' },
    { code: 95, text: 'Central office has approved', remark: 'Approved' },
    { code: 97, text: 'Panja is ready to be received', remark: 'Bring the old one', slot: 'M' },
  ],
  da: [approved, sentBack],
  fw: [
    approved,
    sentBack,
    { code: 101, text: 'Renewal is rejected', remark: 'No report came within 60 days' },
  ],
};

const monthOf = (day: string) => Number(day.slice(0, 7).replace('-', ''));

const panja: Operations = {
  'GET v1/member/worker/panja/info': ({ user }) => {
    const { family_code: familyCode } = user.profile;
    return {
      data: [
        {
          workerType: 'SPR',
          familyCode,
          lastPanjaRenew: formatDate(daysAgo(1080)),
          panjaDate: formatDate(daysAgo(2900)),
          panjaRenewDewOn: monthOf(daysAgo(15)),
          pendingPanjaRenewal: true,
        },
        {
          workerType: 'ADJ',
          familyCode,
          panjaDate: formatDate(daysAgo(200)),
          panjaRenewDewOn: monthOf(daysAgo(-900)),
          pendingPanjaRenewal: false,
        },
      ],
    };
  },
  'GET v1/member/worker/renewal/info': ({ user }) => ({
    data: renewals[user.level].map(({ code, text, remark, slot }, index) => ({
      statusCode: code,
      statusDesc: text,
      renewalProcess: [
        { remarkAddedOn: `${daysAgo(50 - 9 * index)}T10:00:00.000Z`, remarks: remark },
      ],
      panjaRecieveTimeSlot: slot && `${daysAgo(-12)} ${slot}`,
    })),
  }),
};

/** What a person has given for the tax papers of the family, besides the PAN in the phil record. */
type TaxPapers = {
  code: string;
  wants80G?: boolean;
  declaration?: SentFile;
  incomeTaxReturn?: SentFile;
};

export const taxPapers = defineRecords<TaxPapers>('tax papers');

/** The papers that are asked of a person: his code picks one of these lists. */
const demands = [
  ['80G', 'PAN'],
  ['80G', 'PAN', 'return', 'declaration'],
  ['return', 'declaration'],
  [],
];

const taxes: Operations = {
  'GET v1/members/phlData': ({ store, query }) => {
    const persons = familyOf(store, query.familyCode);
    if (!persons.length) throw new Refusal('No family has this code', 404);
    const members = matches(store);
    return {
      message: `${persons.length} members found`,
      data: persons.map((person) => {
        const member = members.get(person.code);
        const given = taxPapers(store).find(({ code }) => code === person.code);
        const asked = demands[Number(person.code) % demands.length];
        return {
          memberCode: person.code,
          fullName: philNameOf(person),
          kxSlNo: String(member?.memberKey ?? 0),
          ritwikFulName: member?.ritwikName,
          want80g: asked.includes('80G') && !given?.wants80G,
          panReq: asked.includes('PAN') && !person.panNo,
          reqSoi: asked.includes('return') && !given?.incomeTaxReturn,
          declrnReq: asked.includes('declaration') && !given?.declaration,
        };
      }),
    };
  },
  'PATCH v1/members/update/phlData': ({ store, body }) => {
    const person = findPerson(store, body.memberCode);
    if (!person) throw new Refusal('No member has this code', 404);
    if (body.panNo) person.panNo = body.panNo;
    const all = taxPapers(store);
    const known = all.find(({ code }) => code === person.code);
    const papers = known ?? { code: person.code };
    if (!known) all.push(papers);
    if (body.requires80G === 'true') papers.wants80G = true;
    papers.declaration = body.declarationGiven ?? papers.declaration;
    papers.incomeTaxReturn = body.itrGiven ?? papers.incomeTaxReturn;
    return { message: 'Documents submitted' };
  },
};

export const memberServicesOperations: Operations = {
  ...wishlists,
  ...families,
  ...panja,
  ...taxes,
};
