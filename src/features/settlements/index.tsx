export { NotBuiltYet as MandirBills, NotBuiltYet as PWJSLIPS } from '@/ui/not-built-yet';
