import { contains, equals, matchesFilter, pageOf } from '../lists';
import { Refusal, type Call, type Operations } from '../operation';
import { actionsOn, roleLevels, roleLocations, type Role } from '../roles';
import { checkCode, endSteps, findStep, openStep, sendCode } from '../shared/codes';
import { isUnder } from '../shared/staff';
import type { Store } from '../store';
import { changeRoles, nameOf, type User } from '../users';

const ALL = 'ALL LEVEL';
const PAGE_SIZE = 20;

/** The levels of panja workers; the first has a count of its own. */
const panjaLevels = ['Sahaprati Ritwik', 'Prati Ritwik'];

const countField = ({ level, name }: Role) =>
  name === panjaLevels[0] ? 'spr_role_count' : roleLevels[level].count;

function rowOf(user: User) {
  const { first_name, last_name, contact_number, district_name, role_name } = user.profile;
  const counts: Record<string, number> = {};
  for (const field of user.roles.map(countField)) counts[field] = (counts[field] ?? 0) + 1;
  return {
    id: user.id,
    first_name,
    last_name,
    email_id: user.email,
    contact_number: `+91${contact_number}`,
    district_name,
    role_name,
    verified: user.pending === 'approval' ? 0 : 1,
    blocked: user.blocked ? 1 : 0,
    ...counts,
  };
}

function usersFor({ store, user: viewer, query }: Call) {
  const { state, district, level, searchInput } = query;
  return store.users
    .filter(isUnder(viewer))
    .filter(
      (user) =>
        matchesFilter(user.profile.state_name, state) &&
        matchesFilter(user.profile.district_name, district) &&
        (!level || user.roles.some((role) => role.level === level)) &&
        [nameOf(user), user.email, user.profile.contact_number, user.profile.district_name].some(
          (text) => matchesFilter(text, searchInput, contains),
        ),
    );
}

function findUser(store: Store, id: unknown) {
  const user = store.users.find((one) => matchesFilter(one.id, id, equals));
  if (!user) throw new Refusal('There is no such user', 404);
  return user;
}

const rolesAt = ({ roles }: User, level: string) =>
  roles.filter((role) => level === ALL || role.level === level);

/** "All", an empty text and a missing name stand for the whole area. */
const placeNamed = (name?: string | null) => (name && name !== 'All' ? name : undefined);

const isAt = ({ state, district }: Role, body: Call['body']) =>
  state === placeNamed(body.newLoc_state) && district === placeNamed(body.newLoc_district);

/** The actions that can be taken away from a role, by page. */
const pageActions: Record<string, string[]> = {
  Statistics: ['can_export_to_excel', 'can_access_rejection_details'],
  'Master Search': ['can_access_contact_no'],
  'Oblate Register': [
    'can_add_oblate_online',
    'can_add_oblate_offline',
    'can_add_sp_online',
    'can_add_sp_offline',
  ],
  'Review Data': [
    'review_updated_data_approve',
    'review_updated_data_reject',
    'review_updated_data_reset',
  ],
  Datum: ['can_access_contact_no', 'can_print_datum', 'can_view_active_datum'],
  'KX 2.0': ['can_mark_notfound', 'can_mark_entity', 'can_migrate_phil_datum'],
  'KX 3.0': ['can_access_defaulter_contact_no', 'can_mark_reach', 'can_update_defaulter_info'],
  'Manage User': ['can_manage_super_user'],
};

const labelOf = (action: string) => {
  const words = action.replaceAll('_', ' ');
  return words[0].toUpperCase() + words.slice(1);
};

/** A switch for each action of a role, page by page. It is off if the action was taken away. */
function switchesOf(role: Role) {
  const whole: Role = { ...role, without: [] };
  return Object.entries(pageActions).flatMap(([page, actions]) => {
    const own = actions.filter((action) => actionsOn(whole, page)?.includes(action));
    if (!own.length) return [];
    return {
      dwh_view_label: page,
      view_permissions: own.map((action) => ({
        dupd_id: [role.id, page, action].join('|'),
        dupd_dvhp_id: `${page} ${action}`,
        dupd_status: actionsOn(role, page)!.includes(action) ? 'Active' : 'In-Active',
        permissionLabel: labelOf(action),
      })),
    };
  });
}

function findRole(store: Store, id: string) {
  for (const user of store.users) {
    const role = user.roles.find((one) => matchesFilter(one.id, id));
    if (role) return { user, role };
  }
  throw new Refusal('He no longer works in this area', 404);
}

const contactLevels: Record<string, string> = {
  'DISTRICT LEVEL': 'DISTRICT LEVEL USER',
  'STATE LEVEL': 'STATE LEVEL USER',
  'SPECIAL LEVEL': 'SPECIAL USER',
};

const supportDesk = [
  { name: 'Help desk, records', contact_no: '+917003000101', user_role: 'SUPPORT USER' },
  { name: 'Help desk, app', contact_no: '+917003000102', user_role: 'SUPPORT USER' },
];

/** An accepted code opens a step without a code, which proves that `to` is the user's own. */
const checkSentCode = ({ store, user, body }: Call) => {
  const { to } = checkCode(store, body.sessionId, body.verificationCode);
  return { message: 'OTP verified', data: { sessionId: openStep(store, user, { to }) } };
};

const isProven = (store: Store, user: User, id: unknown, to: string) => {
  const step = findStep(store, id);
  return step.user === user && !step.code && step.to === to;
};

/** An empty text stands for a field that stays as it is. */
function changeProfile({ store, user, body }: Call) {
  const { profile } = user;
  const { contactNumber, email } = body;
  if (contactNumber || email) {
    const own = profile.contact_number2 ?? '';
    const isKnown = [own, profile.contact_number].includes(contactNumber);
    if (!isProven(store, user, body.SessionId, own))
      throw new Refusal('Verify your KX updated number first');
    if (contactNumber && !isProven(store, user, body.mobileSession, isKnown ? own : contactNumber))
      throw new Refusal('Verify the new contact number first');
    if (email && !isProven(store, user, body.emailSession, email))
      throw new Refusal('Verify the new email first');
    endSteps(store, user);
  }
  const changes = {
    address: body.address,
    pincode: body.pinCode,
    state_name: body.stateName,
    district_name: body.districtName,
    contact_number: contactNumber,
    verifiedEmailId: email,
  };
  Object.assign(profile, Object.fromEntries(Object.entries(changes).filter(([, text]) => text)));
}

export const usersOperations: Operations = {
  'GET v1/users': (call) => ({
    data: pageOf(usersFor(call), call.query.page, PAGE_SIZE).map(rowOf),
    pageSize: PAGE_SIZE,
  }),
  'GET v1/userManageLevels': () => ({ data: Object.keys(roleLevels) }),
  'GET v1/workerRoles': () => ({ data: panjaLevels }),
  'PATCH v1/users/:id': ({ store, path, body }) => {
    const user = findUser(store, path.id);
    if ('block' in body) {
      user.blocked = body.block;
      return { message: body.block ? 'User has been blocked' : 'User has been unblocked' };
    }
    if (!body.verify) user.pending = 'approval';
    else if (user.pending === 'approval') delete user.pending;
    return { message: body.verify ? 'User has been activated' : 'User has been deactivated' };
  },
  'GET v1/users/:userId': ({ store, path }) => {
    const { family_code: familyCode, ...profile } = findUser(store, path.userId).profile;
    return { data: { ...profile, familyCode } };
  },
  'PATCH v1/resetUserVerification/:resetId': ({ store, path }) => {
    const user = findUser(store, path.resetId);
    Object.assign(user.profile, { family_code: '', contact_number2: '' });
    user.pending = 'family member';
    return { message: 'Verification has been reset' };
  },

  'GET v1/userRoleLocation': ({ store, query }) => ({
    data: roleLocations(rolesAt(findUser(store, query.id), query.type)),
  }),
  'PATCH v1/addNewRole/:userId': ({ store, path, body }) => {
    const user = findUser(store, path.userId);
    const { roleId: level, workerType } = body;
    if (!roleLevels[level]) throw new Refusal('There is no such level');
    const isSame = (role: Role) => isAt(role, body) && (!workerType || role.name === workerType);
    if (rolesAt(user, level).some(isSame)) throw new Refusal('He works in this area already', 409);
    const added: Role = {
      id: Math.max(100 * user.id, ...user.roles.map(({ id }) => id)) + 1,
      level,
      name: workerType ?? roleLevels[level].role,
      state: placeNamed(body.newLoc_state),
      district: placeNamed(body.newLoc_district),
      without: [],
    };
    changeRoles(user, [...user.roles, added]);
    return { message: 'New area has been added' };
  },
  'PATCH v1/removeExistingRole/:userId': ({ store, path, body }) => {
    const user = findUser(store, path.userId);
    const gone = rolesAt(user, body.roleId).find(
      (role) => isAt(role, body) && role.name === body.workerType,
    );
    changeRoles(
      user,
      user.roles.filter((role) => role !== gone),
    );
    return { message: 'Area has been removed' };
  },

  'GET v1/userRolePermission': ({ store, query }) => ({
    data: switchesOf(findRole(store, query.id).role),
  }),
  'PATCH v1/usersNew/:permissionId': ({ store, path, body }) => {
    const [id, page, action] = path.permissionId.split('|');
    const { user, role } = findRole(store, id);
    role.without = role.without.filter((taken) => taken.page !== page || taken.action !== action);
    if (!body.active) role.without.push({ page, action });
    changeRoles(user, user.roles);
    return { message: 'Permission has been changed' };
  },

  'GET v1/members/poc': ({ store }) => ({
    data: [
      ...store.users.flatMap((user) =>
        user.roles
          .filter(({ level }) => contactLevels[level])
          .map(({ level, state, district }) => ({
            name: nameOf(user),
            alt_contact_no: `+91${user.profile.contact_number}`,
            user_state: state,
            user_district: district,
            user_role: contactLevels[level],
          })),
      ),
      ...supportDesk,
    ],
  }),

  'PATCH v1/profile': (call) => {
    changeProfile(call);
    return { message: 'Profile updated' };
  },
  'POST v1/user/verification/mobile/send-code': ({ store, user, body }) => {
    const isTaken = (one: User) => one !== user && one.profile.contact_number === body.checkMob;
    if (store.users.some(isTaken)) throw new Refusal('This number belongs to another user');
    const { sessionId } = sendCode(store, user, body.mobileNo);
    return { message: 'OTP sent to your phone', data: { sessionId } };
  },
  'POST v1/user/verification/mobile/verify-code': checkSentCode,
  'POST v1/user/verification/email/send-code': ({ store, user, body }) => {
    const { sessionId } = sendCode(store, user, body.email);
    return { message: 'OTP sent to your email', data: { sessionId } };
  },
  'POST v1/user/verification/email/verify-code': checkSentCode,
};
