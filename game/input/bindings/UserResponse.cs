/*
 * Names the answer that ModalWindow's OnConfirm or OnCancel passes to its callback.
 */
namespace KZ.Input;

public enum UserResponse { Confirm, Cancel }
