export { MandirBills } from './mandirs/mandirs-screen';
export { SettlementSlips } from './slips/slips-screen';
