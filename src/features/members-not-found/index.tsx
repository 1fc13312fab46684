export { KXNF } from './kxnf-screen';

declare module '@/common/navigation' {
  interface Routes {
    KXNF: undefined;
  }
}
