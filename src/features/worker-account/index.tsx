export { NotBuiltYet as RitwikiAccount } from '@/ui/not-built-yet';
