export { NotBuiltYet as Defaulter } from '@/ui/not-built-yet';
