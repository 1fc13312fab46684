export { NotBuiltYet as ReviewDataScreen } from '@/ui/not-built-yet';
