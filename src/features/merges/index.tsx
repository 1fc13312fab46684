export { NotBuiltYet as MergeData, NotBuiltYet as MergeFC } from '@/ui/not-built-yet';
