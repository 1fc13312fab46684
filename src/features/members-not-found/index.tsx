export { NotBuiltYet as KXNF } from '@/ui/not-built-yet';
