export { FindDetails } from './details/details-screen';
export { NamesToUpdate } from './names/names-screen';
