/** The calendar year in which the financial year of a date begins, on the first of April. */
export const financialYearOf = (date: Date) => date.getFullYear() - (date.getMonth() < 3 ? 1 : 0);
