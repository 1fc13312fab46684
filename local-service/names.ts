import type { Dice } from './dice';

const listOf = (text: string) => text.trim().split(/\s*,\s*/);

export const surnames = listOf(`
  Das, Sarkar, Roy, Mondal, Ghosh, Saha, Dey, Paul, Biswas, Chakraborty, Bhattacharya, Banerjee,
  Mukherjee, Debnath, Nath, Baruah, Kalita, Gogoi, Deka, Mohanty, Sahoo, Pradhan, Behera, Mahato,
  Kumar, Singh, Prasad, Sharma, Patil, Joshi`);
export const men = listOf(`
  Arun, Asit, Bikash, Biren, Chandan, Debasish, Dilip, Gautam, Haradhan, Jadav, Jyotish, Kartik,
  Lakshman, Madhab, Manoj, Nikhil, Prabir, Pranab, Rabindra, Ramesh, Sanjay, Subrata, Sushil, Swapan,
  Tapan, Uttam`);
const women = listOf(`
  Anima, Arati, Basanti, Bina, Chhaya, Dipali, Gita, Jaya, Kalpana, Lakshmi, Madhuri, Mamata, Namita,
  Parul, Purnima, Pushpa, Rekha, Rita, Sabita, Sandhya, Shefali, Sumitra, Tulsi, Usha`);
export const middleNames = listOf('Kumar, Chandra, Nath, Lal, Ranjan, Mohan');

export const givenName = ({ pick, chance }: Dice) => pick(chance(0.5) ? men : women);

export function splitName(name?: string | null) {
  const words = name?.split(' ') ?? [];
  const last = words.length > 1 ? words.pop() : '';
  const [first = '', ...middle] = words;
  return { first, middle: middle.join(' '), last };
}
