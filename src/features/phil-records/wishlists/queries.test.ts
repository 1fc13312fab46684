import { pressInDoubt } from '../../../../tests/press-in-doubt';
import {
  addFavourite,
  addToWishlist,
  answerRequest,
  deleteWishlist,
  refuseItem,
  removeFromWishlist,
  transferWishlist,
} from './queries';

const area = { state: 'WEST BENGAL', district: 'NADIA' };
const record = { id: 57 };
const worker = { id: 4, first_name: 'Rekha', last_name: 'Biswas' };
const wishlist = { id: 7, title: 'By the river' };
const request = { ...wishlist, transferedById: 9 };
const offered = { ...wishlist, status: 'P', transferredToName: 'Rekha Biswas' };
const about = { record, area };
const item = { ...about, wishlist };

const lists = '/wishlists';
const requests = '/requested-wishlists';
const favourites = '/phil/favourites';
const items = '/wishlists/7/members';

const transfer = () => transferWishlist({ subject: wishlist, worker, area });
const accept = () => answerRequest({ answer: 'accept', request, area });

test.each<[string, () => Promise<string>, string, object[], object[]]>([
  ['a refused record', () => refuseItem({ ...about, request }), items, [record], []],
  ['a favourite', () => addFavourite(about), favourites, [], [record]],
  ['a wishlist’s record', () => addToWishlist(item), items, [], [record]],
  ['a record’s removal', () => removeFromWishlist(item), items, [record], []],
  ['a wishlist’s deletion', () => deleteWishlist({ wishlist, area }), lists, [wishlist], []],
  ['a transfer', transfer, lists, [wishlist], [offered]],
  ['an answer', accept, requests, [request], []],
])('%s is sent again only if it hasn’t arrived', async (_, ...row) => {
  expect(await pressInDoubt(...row)).toBe(2);
});
