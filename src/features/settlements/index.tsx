export { MandirBills } from './mandirs/mandirs-screen';
export { PWJSLIPS } from './slips/slips-screen';
