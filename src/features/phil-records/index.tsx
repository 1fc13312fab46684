export { NotBuiltYet as FindDetails, NotBuiltYet as NamesToUpdate } from '@/ui/not-built-yet';
