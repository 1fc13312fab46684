export {
  NotBuiltYet as ManageUser,
  NotBuiltYet as Notification,
  NotBuiltYet as PointOfContact,
  NotBuiltYet as Profilesettings,
} from '@/ui/not-built-yet';
