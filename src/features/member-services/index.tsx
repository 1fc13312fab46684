export { RAZI } from './ifip/ifip-screen';
export { KX4_0 } from './kx4/kx4-screen';
export { OblationDevotion } from './oblation/oblation-screen';
export { PanjaStatus } from './panja/panja-screen';
